#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/message_arg.h"
#include "net/packet.h"

// What the sources of CGameMode::SendMsg share.

class CGameMode;
class PacketBuilder;

// The numbers are in app/modes/mode_messages.h, with the meanings of their arguments.
struct ModeCall {
  int message = 0;
  MsgArg a = 0, b = 0, c = 0, d = 0;
};

// A source a theme. False: the message is of another.
bool OnGeneralMessage(CGameMode& mode, const ModeCall& call);
bool OnChatMessage(CGameMode& mode, const ModeCall& call);
bool OnItemMessage(CGameMode& mode, const ModeCall& call);
bool OnShopMessage(CGameMode& mode, const ModeCall& call);
bool OnSkillMessage(CGameMode& mode, const ModeCall& call);
bool OnPartyMessage(CGameMode& mode, const ModeCall& call);
bool OnGuildMessage(CGameMode& mode, const ModeCall& call);
bool OnServiceMessage(CGameMode& mode, const ModeCall& call);
bool SendPlainRequest(const ModeCall& call);  // those that only put their arguments into a packet

bool TakeOffEquipment(CGameMode& mode, int slot, bool isCostume);  // true when the server was asked

bool IsWindowOpen(int id);
bool IsSoonAfter(std::uint32_t time, std::uint32_t spacing);  // no more than so many milliseconds have passed
bool FitsListPacket(PacketBuilder& packet);                   // the server takes no list above 2048 bytes

// Each tells the player when it refuses.
void Refuse(int message, int category = 0);
bool RefuseLongName(std::string_view name);
bool RefuseBannedWord(std::string_view text);

// The text behind the tag of the keyboard's script, where the service has such tags.
std::string WithCharsetTag(std::string_view text);
