#pragma once

// 0 as long as nobody has chosen one of the service's portals.
inline int g_portalChoice = 0;

// Where players of this service sign up.
void OpenRegistrationPage();
