#pragma once

// The first word to a zone server, just connected to. What is sent after it waits until the character is let in.
void RequestZoneEntry();
