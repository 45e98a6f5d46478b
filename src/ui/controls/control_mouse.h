#pragma once

#include <string_view>

#include "ui/window.h"

// What controls have in common in their dealings with the mouse.

// A text beside the control; it stays as long as this is called again, at every hover.
void ShowHoverText(const UIWindow& control, std::string_view text, int dx, int dy);

void SetHandCursor(bool isHand = true);                           // else the arrow
void SetHandCursorInside(const UIWindow& control, int x, int y);  // who has just been left is asked last

// Hands a place on the control on to the parent, as a place in the parent.
inline void PassToParent(const UIWindow& control, void (UIWindow::*handler)(int x, int y), int x, int y) {
  if (control.m_parent) (control.m_parent->*handler)(x + control.m_x, y + control.m_y);
}
