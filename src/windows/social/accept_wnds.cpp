// Somebody asks, and the player says yes or no.
#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <string>
#include <string_view>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/gone_items.h"
#include "net/packet_builder.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/dialog_text.h"
#include "ui/text/text_markup.h"
#include "ui/window_mgr.h"
#include "windows/social/windows.h"

namespace {

// The values of the message that asks; one of them may be a name.
struct AcceptRequest {
  int a = 0, b = 0, c = 0;
  std::string name{};
  ITEM_INFO item{};  // that is to be worn
};

// ---- The answers ----

template <ModeMessage kMessage>
void AnswerRequester(const AcceptRequest& request, bool isAccepted) {
  AskMode(kMessage, request.a, isAccepted);
}

void AnswerTrade(const AcceptRequest& request, bool isAccepted) {
  CGameMode* mode = GetGameMode();
  if (mode && isAccepted) mode->m_tradePartnerName = request.name;
  AskMode(MM_TRADE_ANSWER, isAccepted ? 3 : 4);
}

void AnswerFriend(const AcceptRequest& request, bool isAccepted) {
  AskMode(MM_FRIEND_ANSWER, request.a, request.b, isAccepted);
}

void AnswerStarPlace(const AcceptRequest& request, bool isAccepted) {
  if (isAccepted) AskMode(MM_STARPLACE_ANSWER, request.a);
}

void AnswerMixing(const AcceptRequest& request, bool isAccepted) {
  if (!isAccepted) return;
  AskMode(MM_MIX_ACCEPT, request.a);
  for (const WindowId id : {kWndItemShop2, kWndItemSell2}) UIWindowMgr::GetInstance().DismissWindow(id);
  CClientContext::GetInstance().ClearShopItemLists();
}

// Past the mode, which would ask again.
void AnswerBinding(const AcceptRequest& request, bool isAccepted) {
  if (!isAccepted || RefuseGoneItem(CClientContext::GetInstance().m_invenItemList, request.item)) return;
  PacketBuilder(PACKET_CZ_EQUIP_ITEM).U16(request.a).U16(request.b).Send();
}

void AnswerFirstOfAdoption(const AcceptRequest& request, bool isAccepted) {
  if (!isAccepted) return AnswerRequester<MM_ADOPTION_ANSWER>(request, false);
  UIWindowMgr::GetInstance().MakeWindow(kWndBabyAccept2);
  UIWindowMgr::GetInstance().Tell(kWndBabyAccept2, UM_ASKCONSENT, request.a);
}

// ---- The questions ----

struct AcceptDialog {
  enum NameIn { kNoName, kA, kB, kC };
  static constexpr std::uint16_t kNotReplayed = 0, kTradeTag = 21650;

  WindowId id;
  UIMessage request;
  NameIn nameIn;
  int text;
  void (*answer)(const AcceptRequest& request, bool isAccepted);
  std::uint16_t stateTag;
};

// clang-format off
constexpr AcceptDialog kAcceptDialogs[] = {
    {kWndExchangeAccept,   UM_SETPARTNER,    AcceptDialog::kA,      93,   AnswerTrade,                             AcceptDialog::kTradeTag},
    {kWndAllyGuildAccept,  UM_ALLYREQUEST,   AcceptDialog::kB,      393,  AnswerRequester<MM_GUILD_ALLY_ANSWER>,   AcceptDialog::kNotReplayed},
    {kWndJoinPartyAccept,  UM_PARTYINVITE,   AcceptDialog::kB,      94,   AnswerRequester<MM_PARTY_INVITE_ANSWER>, 21750},
    {kWndCoupleAccept,     UM_COUPLEREQUEST, AcceptDialog::kB,      737,  AnswerRequester<MM_MARRIAGE_ANSWER>,     AcceptDialog::kNotReplayed},
    {kWndStarPlaceAccept,  UM_ASKCONSENT,    AcceptDialog::kNoName, 1028, AnswerStarPlace,                         21700},
    {kWndMixAccept,        UM_ASKCONSENT,    AcceptDialog::kNoName, 1584, AnswerMixing,                            AcceptDialog::kNotReplayed},
    {kWndYourItem,         UM_ASKCONSENT,    AcceptDialog::kNoName, 1327, AnswerBinding,                           AcceptDialog::kNotReplayed},
    {kWndBabyAccept,       UM_ASKCONSENT,    AcceptDialog::kB,      794,  AnswerFirstOfAdoption,                   21500},
    {kWndBabyAccept2,      UM_ASKCONSENT,    AcceptDialog::kNoName, 888,  AnswerRequester<MM_ADOPTION_ANSWER>,     21550},
    {kWndJoinGuildAccept,  UM_GUILDINVITE,   AcceptDialog::kB,      377,  AnswerRequester<MM_GUILD_INVITE_ANSWER>, 21800},
    {kWndJoinFriendAccept, UM_FRIENDREQUEST, AcceptDialog::kC,      818,  AnswerFriend,                            21600},
};
// clang-format on

// Tells apart traders of similar names without showing their ids.
std::string DescribeTrader(int charId, int level) {
  constexpr std::string_view kLetters = "KMRTBHWZEQ";
  std::string line;
  if (g_serviceType != kServiceIndonesia) {
    for (int rest = charId % 1'000'000'000; rest != 0; rest /= 10) line.insert(line.begin(), kLetters[rest % 10]);
    line.insert(0, "PN : ");
  }
  return line + (g_serviceType == kServiceBrazil ? "     Nv." : "     Lv.") + std::to_string(level);
}

void MoveBelow(UIWindow& question) {
  const int below = question.m_y + question.m_h;
  const bool hasRoom = below + question.m_h <= UIWindowMgr::GetInstance().m_screenHeight;
  question.Move(question.m_x, hasRoom ? below : 0);
}

// Or it would get the click that is meant for the question that the player is reading.
void MoveBesideOthers(UIWindow* question) {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const auto isInTheWay = [&](const AcceptDialog& dialog) {
    const UIWindow* other = windows.GetWindow(dialog.id);
    return other && other != question && std::abs(other->m_x - question->m_x) < question->m_w &&
           std::abs(other->m_y - question->m_y) < question->m_h;
  };
  for (int places = windows.m_screenHeight / question->m_h;
       places > 0 && std::ranges::any_of(kAcceptDialogs, isInTheWay); --places) {
    MoveBelow(*question);
  }
}

class UIAcceptWnd : public UIFrameWnd {
 public:
  explicit UIAcceptWnd(const AcceptDialog& dialog) : m_dialog(dialog) {}

 private:
  static constexpr int kDataTag = 2;  // after the dialog's own

  void OnCreate(int cx, int cy) override {
    MakeOkCancel(*this, -91);
    m_enterId = kBtnOk;
    m_textViewer = MakeDialogText(*this, 10, 22, cx - 20, cy - 55);
    SetDialogText(*m_textViewer, "deal");
  }

  void OnDraw() override { DrawPicture(0, 0, "win_msgbox"); }

  MsgArg OnMessage(const Message& message) override {
    // Where Enter begins a line, it agrees to nothing that somebody asks meanwhile.
    if (message.id == UM_ENTER && HasName() && UIWindowMgr::GetInstance().m_inputLineToggle) return 0;
    if (message.id != m_dialog.request) return UIFrameWnd::OnMessage(message);
    const MsgArg names[] = {0, message.a, message.b, message.c};
    const std::string name(TextFromMsgArg(names[m_dialog.nameIn]));
    if (!m_request.name.empty() && m_request.name != name) RefuseFormer();
    m_request = {static_cast<int>(message.a), static_cast<int>(message.b), static_cast<int>(message.c), name};
    if (m_dialog.id == kWndYourItem) m_request.item = CClientContext::GetInstance().GetItemByIndex(m_request.a);
    ShowQuestion();
    return 0;
  }

  void OnCommand(const Command& command) override {
    // A click or key so soon was meant for what he saw there before.
    constexpr std::uint32_t kGlance = 500;
    if (!g_isReplayPlayback && ElapsedMs(m_askedTime) < kGlance) return;
    if (IsReplayed()) RecordCommand(command);
    if (command.id != kBtnOk && command.id != kBtnCancel) return;
    const bool isAccepted = command.id == kBtnOk;
    m_isAnswered = isAccepted;
    Close();
    if (isAccepted) m_dialog.answer(m_request, true);
  }

  void Undo() override { m_dialog.answer(m_request, false); }

  // Another one asks the same. An answer to a trade doesn't say to whom it is, so the server lets only one ask.
  void RefuseFormer() {
    if (m_dialog.id != kWndExchangeAccept) m_dialog.answer(m_request, false);
    m_askedTime = NowMs();
    MoveBelow(*this);
    MoveBesideOthers(this);
  }

  std::string GetQuestion() const {
    constexpr int kRenewal = 10, kRenewStarPlace = 1263;
    // The trade's question has no markup.
    const std::string name = m_dialog.id == kWndExchangeAccept ? m_request.name : QuoteMarkup(m_request.name);
    if (m_dialog.id == kWndJoinFriendAccept) return FormatMsg(m_dialog.text, name);
    if (m_dialog.id == kWndStarPlaceAccept && m_request.a == kRenewal) return GetMsgString(kRenewStarPlace);
    return (HasName() ? "(" + name + ")" : "") + GetMsgString(m_dialog.text);
  }

  void ShowQuestion() {
    if (m_dialog.id != kWndExchangeAccept) return SetDialogText(*m_textViewer, GetQuestion());
    const int charId = m_request.b, level = m_request.c;
    m_textViewer->ClearItems();
    m_textViewer->AddText(GetQuestion(), UITextViewer::kOutlined);
    if (charId > 0 && level >= 1 && level <= 99) {
      m_textViewer->AddText(DescribeTrader(charId, level), UITextViewer::kOutlined);
    }
  }

  // Those that no replay brings back write theirs as the trade's dialog does.
  Bytes GetWndState() override {
    constexpr std::uint16_t kTrade = AcceptDialog::kTradeTag;
    if (!IsReplayed()) return ChunkWriter(kTrade).Text(kTrade + kDataTag, m_request.name).Take();
    ChunkWriter state(m_dialog.stateTag);
    if (HasName()) state.Text(m_dialog.stateTag + kDataTag, m_request.name);
    if (m_dialog.id == kWndStarPlaceAccept) state.U8(m_dialog.stateTag + kDataTag, m_request.a);
    return state.Take();
  }

  void RestoreWndState(ByteSpan state) override {
    ChunkReader reader(state, m_dialog.stateTag);
    if (!IsReplayed() || !reader.IsSection()) return;
    m_request = {};
    while (const auto chunk = reader.Next()) {
      if (chunk->tag != m_dialog.stateTag + kDataTag) continue;
      if (HasName()) m_request.name = chunk->Text();
      if (m_dialog.id == kWndStarPlaceAccept) m_request.a = chunk->Reader().Get<std::int8_t>();
    }
    ShowQuestion();
    CGameMode* mode = GetGameMode();
    if (mode && m_dialog.id == kWndExchangeAccept) mode->m_tradePartnerName = m_request.name;
  }

  bool HasName() const { return m_dialog.nameIn != AcceptDialog::kNoName; }
  bool IsReplayed() const { return m_dialog.stateTag != AcceptDialog::kNotReplayed; }

  const AcceptDialog& m_dialog;
  AcceptRequest m_request;
  std::uint32_t m_askedTime = NowMs();
  UITextViewer* m_textViewer = nullptr;
};

}  // namespace

void AddAcceptWnds() {
  for (const AcceptDialog& dialog : kAcceptDialogs) {
    AddWindowSpec({.id = dialog.id,
                   .make = [&dialog] { return new UIAcceptWnd(dialog); },
                   .place = PlaceLowDialog,
                   .info = dialog.id == kWndExchangeAccept ? kExchangeAcceptInfo : kNoWndInfo,
                   .afterMake = MoveBesideOthers});
  }
}
