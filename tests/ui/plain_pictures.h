#pragma once

// Pictures for the controls in the working folder, as plain as can be: boxes with a sign on them. Real ones may change
// their look without a test.
void WritePlainPictures();
