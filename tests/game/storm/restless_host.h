#pragma once

#include <string>

#include "game/storm/dice.h"
#include "sample/server/server.h"

// What happens to a player on the sample's server without his doing: gifts, villagers who speak to him, the showman's
// tricks, changes of map, and "Wren", a second player who follows him about and agrees to everything.
class RestlessHost {
 public:
  RestlessHost(SampleServer& server, Dice& dice);

  std::string Stir(zone::Player& player);  // tells how
  void Befriend(zone::Player& player);     // both are in a party and a guild then
  void KeepCompany(zone::Player& player);  // Wren's turn
  void SendToCharacters(zone::Player& player);
  void HangUp(zone::Player& player);

 private:
  void GiveGoods(zone::Player& player);
  void ShowTrick(zone::Player& player);
  void Accost(zone::Player& player);
  void ActAsWren(zone::Player& player);
  void ChangeMap(zone::Player& player);

  zone::Zone& zone_;
  Dice& dice_;
  zone::Player* wren_;
};
