#include <cstdint>
#include <string>

#include "app/messages.h"
#include "base/code_page.h"
#include "data/client_context.h"
#include "login/login_boxes.h"
#include "login/login_records.h"
#include "login/name_rules.h"
#include "login/windows/name_edit.h"
#include "login/windows/windows.h"
#include "net/packet_builder.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_ref.h"

namespace {

// Another name for the character that UM_SETINFO hands over.
class UIChangeNameWnd : public UIFrameWnd {
  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeOkCancel(*this, -93);
    m_nameEdit = NameEdit::Make(*this, 60, 44);
    m_enterId = kBtnOk;
  }

  void OnDraw() override { DrawPicture(0, 0, "login_interface\\change_name"); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SETINFO) return UIFrameWnd::OnMessage(message);
    if (const auto* character = FromMsgArg<const CHARACTER_INFO>(message.a)) {
      m_charId = character->charId;
      m_nameEdit->SetText(character->name);
    }
    return 0;
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) TryName();
    if (command.id == kBtnCancel) Close();
  }

  // Korean letters are twice as wide as English ones.
  static bool IsNameWithinLimit(std::string_view name, int limit) {
    int width = 0;
    while (!name.empty()) {
      width += IsLeadByte(kKoreanCodePage, name[0]) ? 2 : 1;
      name.remove_prefix(CharLength(name, kKoreanCodePage));
    }
    return width < limit;
  }

  // The window may go while a box waits.
  void TryName() {
    const WindowRef self(this);
    const std::string name = m_nameEdit->GetText();
    if (static_cast<int>(name.size()) < kShortestCharName) return ShowNotice(GetMsgString(kTextNameTooShort));
    if (!PassesNameRules(name, false)) return;
    if (static_cast<int>(name.size()) >= kCharNameSize || !IsNameWithinLimit(name, kCharNameSize)) {
      ShowNotice(GetMsgString(kTextNameTooLong));
      if (self) m_nameEdit->SetText("");
      return;
    }
    if (IsStaffName(name) || !AskYesNo(FormatMsg(kTextReallyRename, name)) || !self) return;
    auto& pending = CClientContext::GetInstance().m_charSelectData.pendingRename;
    pending.charId = m_charId;
    pending.name = name;
    PacketBuilder(PACKET_CH_RENAME_CHAR).U32(m_charId).Text(name, kCharNameSize).Send();
    Close();
  }

  NameEdit* m_nameEdit = nullptr;
  std::uint32_t m_charId = 0;
};

}  // namespace

void AddChangeNameWnd() {
  AddWindowSpec(
      {.id = kWndChangeName, .make = New<UIChangeNameWnd>, .size = {184, 105}, .place = PlaceShifted(260, 180)});
}
