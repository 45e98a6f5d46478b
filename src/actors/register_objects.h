#pragma once

// Tells the world how to make the player and what its map files ask for. Start-up calls it once.
void RegisterWorldObjects();
