#pragma once

// Players of one service are led to its web page when they leave the game.
void OpenServicePage();
