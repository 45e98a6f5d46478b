// Companions, mail, the auction, shortcuts and the operators' requests, as far as they are more than plain ones.
#include "actors/game_actor.h"
#include "base/clock.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "world/world.h"

namespace {

// The last digit tells the occasion. On two of them only a devoted pet speaks.
void RequestPetAct(int performance) {
  constexpr int kDevoted = 900;
  const CClientContext& context = CClientContext::GetInstance();
  if (performance == -1) return;
  const bool needsDevotion = performance % 10 == 0 || performance % 10 == 1;
  if (needsDevotion && context.m_petIntimacy < kDevoted && !context.IsSpecialAccount(CClientContext::kTestsCompanions))
    return;
  PacketBuilder(PACKET_CZ_PET_ACT).U32(performance).Send();
}

void HoldHomunculus(const CGameMode& mode) {
  constexpr int kHomunculusCommands = 0;
  CGameActor* homunculus = mode.m_world->FindActorById(CClientContext::GetInstance().m_homunId);
  if (homunculus && homunculus->HasHomunAI()) homunculus->SetIntArray({kOrderHold}, kHomunculusCommands);
}

// The server need not answer. What has waited for long would take the answer to the next request.
void AttachToMail(int index, int amount) {
  constexpr std::uint32_t kPatience = 5000;
  static std::uint32_t lastTime = 0;
  auto& asked = CClientContext::GetInstance().m_mailAttachments;
  if (ElapsedMs(lastTime) > kPatience) asked.clear();
  lastTime = NowMs();
  asked.push_back({index, amount});
  PacketBuilder(PACKET_CZ_MAIL_ATTACH).U16(index).U32(amount).Send();
}

void SendMail(std::string_view recipient, std::string_view title, std::string_view body) {
  PacketBuilder(PACKET_CZ_MAIL_SEND).Text(recipient, kNameField).Text(title, 40).ZeroText(body).Send();
}

void SearchAuctions(int kind, MsgArg wanted, int page) {
  constexpr int kByText = 4, kByNumber = 5;
  PacketBuilder packet(PACKET_CZ_AUCTION_SEARCH);
  packet.U16(kind).U32(kind == kByNumber ? wanted : 0);
  packet.FullText(kind == kByText ? TextFromMsgArg(wanted) : "", kNameField).U16(page).Send();
}

// The slots of the small bar are numbered on from those of the large one.
void SendShortcut(std::size_t number) {
  const CClientContext& context = CClientContext::GetInstance();
  const auto& slots = context.m_shortcutSlot;
  if (number >= slots.size() + context.m_extraShortcutSlot.size()) return;
  const SHORTCUT_SLOT& slot =
      number < slots.size() ? slots[number] : context.m_extraShortcutSlot[number - slots.size()];
  PacketBuilder(PACKET_CZ_SHORTCUT_CHANGED).U16(number).U8(slot.kind).U32(slot.id).U16(slot.count).Send();
}

}  // namespace

bool OnServiceMessage(CGameMode& mode, const ModeCall& call) {
  CClientContext& context = CClientContext::GetInstance();
  const auto [message, a, b, c, d] = call;
  switch (message) {
    case MM_PET_ACT:
      RequestPetAct(a);
      break;
    case MM_HOMUN_HOLD:
      HoldHomunculus(mode);
      break;
    case MM_MAIL_SEND:
      SendMail(TextFromMsgArg(a), TextFromMsgArg(b), TextFromMsgArg(c));
      break;
    case MM_MAIL_ATTACH:
      AttachToMail(static_cast<int>(a), static_cast<int>(b));
      break;
    case MM_AUCTION_SEARCH:
      SearchAuctions(a, b, c);
      break;
    case MM_SHORTCUT_CHANGED:
      SendShortcut(a);
      break;
    case MM_CREATE_BY_NAME:
      if (a) PacketBuilder(PACKET_CZ_CREATE_BY_NAME).FullText(TextFromMsgArg(a), kNameField).Send();
      break;
    case MM_RESET_POINTS:
      PacketBuilder(PACKET_CZ_RESET_POINTS).U16(a == 1).Send();
      if (a == 1) context.ResetFirstTransitionLevel();
      break;
    case MM_CHECK_PLAYER:
      PacketBuilder(PACKET_CZ_CHECK_PLAYER).FullText(TextFromMsgArg(a), kNameField).Send();
      Chat(FormatToString("[ %s ]", TextFromMsgArg(a)), kCheckedPlayerColor);
      break;
    default:
      return false;
  }
  return true;
}
