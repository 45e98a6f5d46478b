#include <cstdint>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/dialog_text.h"
#include "ui/window_mgr.h"
#include "windows/talk/windows.h"

namespace {

// A shopkeeper's first question.
class UIChooseSellBuyWnd : public UIFrameWnd {
  static constexpr int kQuestion = 92;  // text
  static constexpr int kBtnSell = 179, kBtnBuy = 180;
  static constexpr std::uint16_t kState = 20850;

  void OnCreate(int cx, int cy) override {
    MakeButton(*this, "btn_buy", kBtnBuy, 144, 96);
    MakeButton(*this, "btn_sell", kBtnSell, 189, 96);
    MakeButton(*this, "btn_cancel", kBtnCancel, 234, 96);
    m_enterId = kBtnBuy;
    SetDialogText(*MakeDialogText(*this, 10, 22, cx - 20, cy - 55), GetMsgString(kQuestion));
  }

  void OnDraw() override { DrawPicture(0, 0, "win_msgbox"); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETNAID) m_requesterId = static_cast<std::uint32_t>(message.a);
    return UIFrameWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    RecordCommand(command);
    if (command.id == kBtnBuy) Answer(MM_CHOOSE_BUY);
    if (command.id == kBtnSell) Answer(MM_CHOOSE_SELL);
    if (command.id == kBtnCancel) Close();
  }

  void Undo() override {
    AskMode(MM_CLOSE_NPC_WINDOWS);
    CClientContext::GetInstance().ClearShopItemLists();
  }

  Bytes GetWndState() override { return ChunkWriter(kState).Take(); }

  void RestoreWndState(ByteSpan state) override {
    if (!ChunkReader(state, kState).IsSection()) return;
    if (CGameMode* mode = GetGameMode()) mode->m_npcInteraction = 1;
    m_requesterId = 0;
    for (const WindowId id : {kWndItemShop, kWndItemPurchase, kWndItemSell}) {
      UIWindowMgr::GetInstance().DismissWindow(id);
    }
  }

  void Answer(ModeMessage message) {
    m_isAnswered = true;
    Close();
    AskMode(message, m_requesterId);
    CClientContext::GetInstance().ClearShopItemLists();
  }

  std::uint32_t m_requesterId = 0;
};

}  // namespace

void AddChooseSellBuyWnd() {
  AddWindowSpec({.id = kWndChooseSellBuy, .make = New<UIChooseSellBuyWnd>, .place = PlaceDialog});
}
