#include "game/hub/hub.h"

#include "app/client_info.h"
#include "app/language/language.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/tables/word_filter.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "ui/window_mgr.h"

MsgArg CGameMode::SendMsg(int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message == MM_GET_MAP_NAME) return ToMsgArg(m_rswName.c_str());
  if (!HasPlayer()) return CMode::SendMsg(message, a, b, c);
  switch (message) {
    case MM_TAKEOFF_EQUIP:
      return TakeOffEquipment(*this, a, b != 0);
    case MM_GET_TARGET_MODE:
      return m_targetMode;
    case MM_GET_TARGET_LEVEL:
      return m_targetSkillLevel;
    case MM_RUN_MENU_ENTRY:
    case MM_SET_WHISPER_MENU:
    case MM_GM_REDUCE_CHAT_BAN:
    case MM_GM_ADD_CHAT_BAN:
      OnMenuMessage(message, a, b);
      return 0;
  }
  if (message >= MM_REPLAY_REC_START && message <= MM_REPLAY_END) {
    OnReplayMessage(message);
    return 0;
  }
  const ModeCall call{message, a, b, c, d};
  for (const auto theme : {OnGeneralMessage, OnSkillMessage, OnItemMessage, OnShopMessage, OnChatMessage,
                           OnPartyMessage, OnGuildMessage, OnServiceMessage}) {
    if (theme(*this, call)) return 0;
  }
  return SendPlainRequest(call) ? 0 : CMode::SendMsg(message, a, b, c);
}

bool IsWindowOpen(int id) { return UIWindowMgr::GetInstance().GetWindow(id) != nullptr; }

bool IsSoonAfter(std::uint32_t time, std::uint32_t spacing) { return ElapsedMs(time) <= spacing; }

bool FitsListPacket(PacketBuilder& packet) { return packet.Finish().size() <= 2048; }

void Refuse(int message, int category) { Chat(GetMsgString(message), kChatRed, category); }

bool RefuseLongName(std::string_view name) {
  if (name.size() < kNameField) return false;
  NoticeBox(GetMsgString(kTextNameTooLong));
  return true;
}

bool RefuseBannedWord(std::string_view text) {
  constexpr int kBannedWord = 50;
  if (CWordFilter::GetInstance().IsAllowedText(text)) return false;
  ChatRaised(GetMsgString(kBannedWord), kChatRed);
  return true;
}

std::string WithCharsetTag(std::string_view text) { return GetLanguage()->GetCharsetTag(0).append(text); }
