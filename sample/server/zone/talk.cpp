// The verbs of a conversation. Each question names what follows its answer.
#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

enum Reply {
  kNext = PACKET_CZ_NPC_NEXT,
  kChoice = PACKET_CZ_NPC_MENU_ANSWER,
  kNumber = PACKET_CZ_NPC_NUMBER_ANSWER,
  kText = PACKET_CZ_NPC_TEXT_ANSWER,
  kClosed = PACKET_CZ_NPC_END
};

void Await(Player& player, Reply reply, Answer then) {
  player.awaited[reply] = [then = std::move(then)](Player& talker, ByteReader packet) {
    if (packet.U32() == talker.speaker && !talker.IsBusy()) then(talker, packet);
  };
}

void Contact(Player& player, ByteReader packet) {
  const Actor* actor = player.zone.FindSeen(player, packet.U32());
  if (!actor || !actor->onContact || player.IsBusy()) return;
  if (actor->info.job == cast::kPortal) {
    player.Send(PacketBuilder(0x0093));  // not yet: it takes who steps into it
    if (player.stance == Actor::kStanding) Walk(player.zone, player, actor->cell);
    return;
  }
  for (const Reply reply : {kNext, kChoice, kNumber, kText, kClosed}) player.awaited.erase(reply);
  Halt(player.zone, player);
  player.speaker = actor->id;
  player.hasTalkWindow = false;
  actor->onContact(player);
}

constexpr Request kTalkRequests[] = {{PACKET_CZ_CONTACT_NPC, Contact}};

}  // namespace

Requests GetTalkRequests() { return kTalkRequests; }

void Say(Player& player, Words words) { SayText(player, player.Read(words)); }

// Each page begins with the speaker's name.
void SayText(Player& player, std::string_view text) {
  const auto line = [&](std::string_view words) {
    player.Send(PacketBuilder(PACKET_ZC_NPC_TEXT).U32(player.speaker).Raw(words));
  };
  const Actor* speaker = player.zone.Find(player.speaker);
  if (speaker && !player.hasTalkWindow) line("^3A6EA5[" + std::string(player.ReadName(*speaker)) + "]^000000");
  player.hasTalkWindow = true;
  line(text);
}

void ShowPicture(const Player& player, std::string_view name) {
  constexpr int kOnTheRight = 2, kNone = 255;
  player.Send(PacketBuilder(0x01B3).Text(name, 64).U8(name.empty() ? kNone : kOnTheRight));
}

void Next(Player& player, Action then) {
  player.Send(PacketBuilder(PACKET_ZC_NPC_NEXT_BUTTON).U32(player.speaker));
  Await(player, kNext, [then = std::move(then)](Player& talker, ByteReader) {
    talker.hasTalkWindow = false;
    then(talker);
  });
}

void Ask(Player& player, std::vector<Choice> choices) {
  PacketBuilder menu(PACKET_ZC_NPC_MENU);
  menu.U32(player.speaker);
  for (const Choice& choice : choices) menu.Raw(player.Read(choice.label)).Raw(":");
  player.Send(menu);
  Await(player, kChoice, [choices = std::move(choices)](Player& talker, ByteReader packet) {
    const std::size_t number = packet.U8();
    if (number >= 1 && number <= choices.size()) choices[number - 1].action(talker);
  });
}

void AskNumber(Player& player, std::function<void(Player&, int)> then) {
  player.Send(PacketBuilder(PACKET_ZC_NPC_NUMBER_INPUT).U32(player.speaker));
  Await(player, kNumber, [then = std::move(then)](Player& talker, ByteReader packet) { then(talker, packet.I32()); });
}

void AskText(Player& player, std::function<void(Player&, const std::string&)> then) {
  player.Send(PacketBuilder(PACKET_ZC_NPC_TEXT_INPUT).U32(player.speaker));
  Await(player, kText,
        [then = std::move(then)](Player& talker, ByteReader packet) { then(talker, ReadRest(packet).substr(0, 70)); });
}

// Without a window the client ends the talk at once, and tells nobody.
void EndTalk(Player& player, Action then) {
  player.Send(PacketBuilder(PACKET_ZC_NPC_CLOSE_BUTTON).U32(player.speaker));
  const auto finish = [then = std::move(then)](Player& talker, ByteReader) {
    ShowPicture(talker, "");
    if (then) then(talker);
  };
  if (player.hasTalkWindow) {
    Await(player, kClosed, finish);
  } else {
    finish(player, {});
  }
}

void EndTalk(Player& player, Words lastWords, Action then) {
  Say(player, lastWords);
  EndTalk(player, std::move(then));
}

}  // namespace zone
