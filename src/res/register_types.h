#pragma once

// Tells the cache every kind of resource, in the order that gives the type indexes. Start-up calls it once.
void RegisterResourceTypes();
