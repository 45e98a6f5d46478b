#include "sample/server/zone/rules.h"

namespace zone {

void Live(Player&) {}
void Think(Zone&, Actor&) {}
void People(Zone&, const std::string&) {}

}  // namespace zone
