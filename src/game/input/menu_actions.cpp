// What the lines of the menu on an actor, or on a name, do.
#include <string>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/language/language.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "game/game_mode.h"
#include "game/input/companion_orders.h"
#include "game/input/menu_entries.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "ui/control_id.h"
#include "ui/dialogs/message_box.h"
#include "windows/companions/pet_egg.h"
#include "windows/info/cnt_wnd.h"
#include "windows/social/whisper_wnd.h"

namespace {

void OpenOrClose(WindowId id) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!windows.DeleteWindow(id)) windows.MakeWindow(id);
}

bool IsFeedingConfirmed() { return NoticeBox(GetMsgString(kTextFeedItNow), UIMessageBox::kOkCancel) == kBtnYes; }

// False: the entry is of another kind.
bool RunCareEntry(CGameMode& mode, int entry) {
  enum Command { kStatus, kFeed, kPerform, kToEgg, kAccessoryOff };
  switch (entry) {
    case kMenuFeedPet:
      if (IsFeedingConfirmed()) mode.SendMsg(MM_PET_COMMAND, kFeed);
      break;
    case kMenuPetPerforms:
      mode.SendMsg(MM_PET_COMMAND, kPerform);
      break;
    case kMenuPetToEgg:
      mode.SendMsg(MM_PET_COMMAND, kToEgg);
      ForgetHatchedPet();
      break;
    case kMenuPetAccessoryOff:
      mode.SendMsg(MM_PET_COMMAND, kAccessoryOff);
      break;
    case kMenuPetStatus:
      mode.SendMsg(MM_PET_COMMAND, kStatus);
      OpenOrClose(kWndPetInfo);
      break;
    case kMenuHomunStatus:
      mode.SendMsg(MM_HOMUN_COMMAND, kStatus);
      OpenOrClose(kWndHomunInfo);
      break;
    case kMenuFeedHomun:
      if (IsFeedingConfirmed()) mode.SendMsg(MM_HOMUN_COMMAND, kFeed);
      break;
    case kMenuHomunStandsBy:
      DismissCompanionOrder(kHomunculus);
      break;
    case kMenuMercenaryStatus:
      mode.SendMsg(MM_MERC_COMMAND, 1);
      OpenOrClose(kWndMerInfo);
      break;
    case kMenuMercenaryStandsBy:
      DismissCompanionOrder(kMercenary);
      break;
    default:
      return false;
  }
  return true;
}

bool RunOperatorEntry(CGameMode& mode, int entry) {
  const CClientContext& context = CClientContext::GetInstance();
  const std::uint32_t target = mode.m_menuTargetId;
  switch (entry) {
    case kMenuShortenChatBan:
      if (IsYellowAccount(context.m_accountId))
        UICntWnd::Open(MM_GM_REDUCE_CHAT_BAN, GetMsgString(kShortenChatBanText), target);
      break;
    case kMenuLengthenChatBan:
      if (IsAdminAccount(context.m_accountId))
        UICntWnd::Open(MM_GM_ADD_CHAT_BAN, GetMsgString(kLengthenChatBanText), target);
      break;
    case kMenuKick:
      mode.SendMsg(MM_KICK_PLAYER, target);
      break;
    case kMenuCopyId:
      GetLanguage()->SetInputText(FormatToString("%s : %d (GID)", context.m_petName, static_cast<int>(target)));
      break;
    case kMenuChatBanLog:
      if (UIWindow* log = UIWindowMgr::GetInstance().MakeWindow(kWndProhibitList))
        log->SendMsg(nullptr, UM_SETINFO, target);
      break;
    case kMenuStripEquipment:
      if (IsAdminAccount(context.m_accountId)) PacketBuilder(PACKET_CZ_STRIP_EQUIPMENT).U32(target).Send();
      break;
    default:
      return false;
  }
  return true;
}

void RunPlayerEntry(CGameMode& mode, int entry) {
  constexpr int kHiding = 2;  // option word
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::uint32_t target = mode.m_menuTargetId;
  const std::string name = mode.GetCachedName(target);
  const ChatArgs nameAsArgs{name};
  switch (entry) {
    case kMenuTrade:
      if (mode.GetPlayer().m_effectState != kHiding) mode.SendMsg(MM_REQ_EXCHANGE, target);
      break;
    case kMenuInviteToParty:
      mode.SendMsg(MM_PARTY_INVITE, ToMsgArg(name.c_str()));
      break;
    case kMenuAddFriend:
      windows.SendPacket0815(name);
      break;
    case kMenuSaveWhispers:
      windows.NotifyWhisperWnd(mode.m_menuName);
      break;
    case kMenuRefuseWhispers:
      mode.ExecuteChatCommand(kCommandRefuseWhispers, &nameAsArgs);
      CClientContext::GetInstance().RefuseWhisperer(name, target);  // nothing that he says is heard
      break;
    case kMenuAcceptWhispers:
      mode.ExecuteChatCommand(kCommandAllowWhispers, &nameAsArgs);
      break;
    case kMenuWhisper:
      OpenWhisperWith(name);
      break;
    case kMenuAddNameAsFriend:
      windows.SendPacket0815(mode.m_menuName);
      break;
    case kMenuInviteToGuild:
      mode.SendMsg(MM_GUILD_INVITE, target);
      break;
    case kMenuAlliance:
      mode.SendMsg(MM_REQ_ALLIANCE, target);
      break;
    case kMenuHostility:
      mode.SendMsg(MM_DECLARE_HOSTILE, target);
      break;
    case kMenuAdopt:
      mode.SendMsg(MM_REQ_ADOPTION, target);
      break;
    case kMenuViewEquipment:
      PacketBuilder(PACKET_CZ_VIEW_EQUIPMENT).U32(target).Send();
      break;
    default:
      break;
  }
}

void RunMenuLine(CGameMode& mode, MsgArg line) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.DeleteWindow(kWndMenu);
  if (windows.GetWindow(kWndItemStore) || line < 0 || line >= std::ssize(mode.m_menuEntries)) return;
  const int entry = mode.m_menuEntries[line];
  if (!RunCareEntry(mode, entry) && !RunOperatorEntry(mode, entry)) RunPlayerEntry(mode, entry);
}

}  // namespace

void CGameMode::OnMenuMessage(int message, MsgArg a, MsgArg b) {
  CClientContext& context = CClientContext::GetInstance();
  const auto target = static_cast<std::uint32_t>(b);
  switch (message) {
    case MM_RUN_MENU_ENTRY:
      return RunMenuLine(*this, a);
    case MM_SET_WHISPER_MENU:
      m_menuName = TextFromMsgArg(a);
      m_menuEntries = {kMenuSaveWhispers, kMenuAddNameAsFriend};
      return;
    case MM_GM_REDUCE_CHAT_BAN:
      SendMsg(MM_GM_CHAT_BAN, target, 0, a);
      return context.RemoveChatBanLog(target, static_cast<int>(a));
    case MM_GM_ADD_CHAT_BAN:
      SendMsg(MM_GM_CHAT_BAN, target, 1, a);
      return context.AddChatBanLog(target, static_cast<int>(a));
    default:
      return;
  }
}
