#pragma once

class UIWindow;

// The ground of pop-up lists: a box with rounded corners in the skin's colours.
void DrawMenuBack(UIWindow& window);

// Rounds off a body that has no button bar below it.
void DrawLowerCorners(UIWindow& window);
