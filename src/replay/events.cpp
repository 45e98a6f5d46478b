// What the player did while he recorded and the server's answers don't repeat: clicks, drops, what he typed. A file may
// come from anybody, so an event reaches only windows that record such events, and none of its numbers becomes an
// address or chooses a message.
#include <algorithm>

#include "data/client_context.h"
#include "data/items/item_table.h"
#include "game/input/targets.h"
#include "packets/routes.h"
#include "platform/files.h"
#include "quest/navi_mgr.h"
#include "replay/replay_mgr.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"

namespace {

enum Event : std::uint16_t {
  kWindowCommand = 900,
  kDrop,
  kEditTexts,
  kTradeAmount,
  kChatRoomRequest,
  kPetCapture,
  kWhisper,
  kVendingText,
  kNavigationCommand,
  kOpenedWindow,
  kNavigateTo,
};

constexpr std::size_t kWhisperNameField = 25, kWhisperTextField = 223, kEventTextField = 100;

bool HasPolicy(UIWindowMgr::ReplayPolicy flag, int windowId) {
  return UIWindowMgr::GetInstance().GetReplayPolicy(flag, windowId);
}

UIWindow* FindRecordingWindow(UIWindowMgr::ReplayPolicy flag, int windowId) {
  return HasPolicy(flag, windowId) ? UIWindowMgr::GetInstance().GetWindow(windowId) : nullptr;
}

bool RecordEvent(Event event, const ByteWriter& data) {
  constexpr std::size_t kHeadSize = 6;
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (replay.GetState() != CReplayMgr::kRecording) return false;
  ByteWriter record;
  record.U16(CReplayMgr::kEventRecord).U16(event).U16(kHeadSize + data.Size()).Span(data.Data());
  return replay.AppendReplayRecord(record.Data(), CReplayMgr::kStamped);
}

DragInfo ReadDragInfo(ByteReader in) {
  DragInfo drag;
  for (int* value : {&drag.kind, &drag.id, &drag.priceWord1, &drag.priceWord2, &drag.count, &drag.extra, &drag.itemType,
                     &drag.lastWord}) {
    *value = in.I32();
  }
  drag.identified = in.U8();
  for (std::string* text : {&drag.spriteName, &drag.nameText, &drag.skillName}) *text = in.Text(kEventTextField);
  drag.level = in.I32();
  for (int& card : drag.cards) card = in.I32();
  drag.isSkill = in.U8();
  if (!platform::StaysInside(drag.spriteName)) drag.spriteName.clear();
  return drag;
}

// Whether the drag may go on while the count is asked for. A single piece is counted only where it is bought.
bool MayBeCounted(int windowId, const DragInfo& drag) {
  constexpr int kFirstEquipType = 4, kEggType = 7;
  const bool isShop = windowId == kWndItemShop || windowId == kWndItemPurchase || windowId == kWndMerchantItemPurchase;
  return drag.count != 1 || (isShop && (drag.itemType < kFirstEquipType || drag.itemType == kEggType));
}

constexpr Route kReplayRoutes[] = {{CReplayMgr::kEventRecord, ModeHandler<&CGameMode::OnReplayEvent>}};

}  // namespace

Routes GetReplayRoutes() { return kReplayRoutes; }

// ---- Recording ----

// The password stays out: its length is 0.
void CGameMode::RecordChatRoomForReplay() {
  ByteWriter data;
  data.U32(m_chatRoomTitle.size()).U32(0);
  for (const int value : m_chatRoomValues) data.I32(value);
  RecordEvent(kChatRoomRequest, data.Raw(m_chatRoomTitle));
}

bool CGameMode::RecordPetTamingForReplay(int message, int skillId, std::uint32_t targetId, int value) {
  if (message != MM_USE_ON_ACTOR || skillId != kAimTame) return false;
  return RecordEvent(kPetCapture, ByteWriter().I32(message).I32(skillId).U32(targetId).I32(value));
}

// No text: the player has closed the window.
void CGameMode::RecordWhisperForReplay(std::string_view name, std::string_view text) {
  if (!CReplayMgr::GetInstance().m_options[CReplayMgr::kChattingOption]) return;
  RecordEvent(kWhisper, ByteWriter().Text(name, kWhisperNameField).Text(text, kWhisperTextField));
}

// ---- Playback ----

void CGameMode::OnReplayEvent(Packet record) {
  switch (record.U16(2)) {
    case kWindowCommand:
      return ReplayWindowCommand(record);
    case kDrop:
      return ReplayDrop(record);
    case kEditTexts:
      return ReplayWindowValue(record);
    case kTradeAmount:
      m_tradeItemAmount = record.I32(6);
      return;
    case kChatRoomRequest:
      return ReplayChatRoomRequest(record);
    case kPetCapture:
      return ReplayPetCapture(record);
    case kWhisper:
      return ReplayWhisper(record);
    case kVendingText:
      return ReplayVendingText(record);
    case kNavigationCommand:
      return ReplayNavigationCommand(record);
    case kOpenedWindow:
      if (HasPolicy(UIWindowMgr::kRecordsState, record.I32(6))) UIWindowMgr::GetInstance().MakeWindow(record.I32(6));
      return;
    case kNavigateTo:
      return ReplayNavigateTo(record);
  }
}

// Playback never opens a stall.
void CGameMode::ReplayWindowCommand(Packet record) {
  const int windowId = record.I32(6);
  int control = record.I32(10);
  const bool isBox = windowId == kNoControl || windowId == kWndMerchantItemPurchaseMSG;
  if (!isBox && HasPolicy(UIWindowMgr::kWorksInReplay, windowId) && !HasPolicy(UIWindowMgr::kRecordsItems, windowId)) {
    auto* window = UIWindowMgr::GetInstance().Get<UIFrameWnd>(windowId);
    if (control == kBtnClose && window && window->m_isServers) window->Close();  // not what the viewer has opened
    return;
  }
  if (control == kBtnOk && windowId == kWndMerchantShopMakeBuyingStore) return;
  if (control == kBtnOk && windowId == kWndMerchantShopMake) control = kBtnCancel;
  UIWindowMgr::GetInstance().Tell(windowId, UM_COMMAND, control, record.I32(14), record.I32(18), record.I32(22));
}

void CGameMode::ReplayDrop(Packet record) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const int windowId = record.I32(6);
  const DragInfo drag = m_dragInfo = ReadDragInfo(record.ReadAt(18));
  if (MayBeCounted(windowId, drag)) m_dropAccepted = IsDropAccepted(windowId, drag.kind);
  if (UIWindow* target = FindRecordingWindow(UIWindowMgr::kRecordsItems, windowId)) {
    const int x = record.I16(10), y = record.I16(14);
    m_dragInfo.targetWnd = Rect{0, 0, target->m_w, target->m_h}.Contains(x, y) ? target : nullptr;  // else the world
    target->DragAndDrop(x, y, &m_dragInfo);
  }
  if (windowId == kWndShortCut || windowId == kWndQuikSlot) m_dropAccepted = false;
  if (m_dropAccepted) {
    ITEM_INFO item;
    item.m_itemName = drag.nameText;
    const std::string& name = GetItemTableEntry(item.GetItemId()).m_identifiedName;
    windows.Tell(kWndItemDropCnt, UM_REFRESHTEXT, 0, ToMsgArg(name.c_str()));
  }
  SendMsg(MM_END_ITEM_DRAG);
}

void CGameMode::ReplayWindowValue(Packet record) {
  if (UIWindow* window = FindRecordingWindow(UIWindowMgr::kRecordsEdits, record.I32(6))) {
    window->RestoreEditTexts(record.Slice(10).Data());
  }
}

void CGameMode::ReplayChatRoomRequest(Packet record) {
  constexpr std::size_t kTexts = 30, kLongest = 199;
  const std::size_t titleLength = record.U32(6), passwordLength = record.U32(10);
  m_chatRoomTitle = record.Text(kTexts, std::min(titleLength, kLongest));
  m_chatRoomPassword = record.Text(kTexts + titleLength, std::min(passwordLength, kLongest));
  m_chatRoomValues = {record.I32(14), record.I32(18), record.I32(22), record.I32(26)};
}

void CGameMode::ReplayPetCapture(Packet record) {
  if (record.I32(6) != MM_USE_ON_ACTOR || record.I32(10) != kAimTame) return;
  SendMsg(MM_USE_ON_ACTOR, kAimTame, record.U32(14), record.I32(18));
  SendMsg(MM_END_TARGETING);
}

void CGameMode::ReplayWhisper(Packet record) {
  const std::string name = record.Text(6, kWhisperNameField), text = record.Text(31, kWhisperTextField);
  if (!text.empty()) return CClientContext::GetInstance().m_sentWhispers.Add({name, text});
  const auto& open = UIWindowMgr::GetInstance().m_whisperWnds;
  if (const auto window = open.find(name); window != open.end())
    window->second->SendMsg(nullptr, UM_COMMAND, kBtnClose);
}

void CGameMode::ReplayVendingText(Packet record) {
  if (record.I32(6) != kWndMerchantShopMake && record.I32(6) != kWndMerchantShopMakeBuyingStore) return;
  CClientContext::GetInstance().m_shopTitle = record.Text(14, kEventTextField);
}

void CGameMode::ReplayNavigationCommand(Packet record) {
  if (record.I32(6) != kWndNavigation || record.I32(10) != UM_COMMAND) return;
  const std::string text = record.Text(18, kEventTextField);
  UIWindowMgr::GetInstance().Tell(kWndNavigation, UM_COMMAND, record.I32(14), ToMsgArg(text.c_str()));
}

void CGameMode::ReplayNavigateTo(Packet record) {
  CNaviMgr::GetInstance().NavigateTo({.mapName = record.Text(6, 30),
                                      .kind = record.I32(36),
                                      .options = record.U8(40),
                                      .noWindow = record.U8(41),
                                      .x = record.I32(42),
                                      .y = record.I32(46),
                                      .targetId = record.I32(50)});
}
