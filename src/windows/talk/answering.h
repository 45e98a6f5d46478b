#pragma once

#include <string_view>

class UIEditCtrl;
class UIFrameWnd;
class UIListBox;

// What the windows that wait for an answer have in common.

// Quick double clicks answer a conversation once, whichever of its windows they hit. True notes the answer.
bool MayAnswerNow();

int ReadLeadingNumber(std::string_view text);  // 0 without digits; at most what an int holds

// A line to type in with OK beside it, and a list above OK and Cancel. Enter is OK, as is a double click in the list.
UIEditCtrl* MakeAnswerLine(UIFrameWnd& window, int maxBytes);
UIListBox* MakeAnswerList(UIFrameWnd& window);
