#include "login/windows/select_char_wnd.h"

#include <algorithm>

#include "app/messages.h"
#include "app/mouse_device.h"
#include "base/clock.h"
#include "base/time_value.h"
#include "data/client_context.h"
#include "login/ask_login.h"
#include "login/login_records.h"
#include "res/resource.h"
#include "ui/controls/static_bitmap.h"
#include "ui/controls/static_text.h"
#include "ui/make_controls.h"
#include "ui/manager/player_settings.h"

namespace {

constexpr int kButtonY = 334;
constexpr char kCurSlot[] = "CURSLOT";

// Where a button's left or right edge is.
struct ButtonRow {
  int id;
  const char* picture;
  int x;
  bool isRightEdge = false;
};
constexpr ButtonRow kButtons[] = {
    {kBtnOk, "btn_ok", 525, true},
    {UISelectCharWnd::kMake, "btn_make", 525, true},
    {kBtnCancel, "btn_cancel", 530},
    {UISelectCharWnd::kDelete, "btn_del", 5},
    {UISelectCharWnd::kCharge, "btn_charge", 397, true},
    {UISelectCharWnd::kMakePassword, "btn_make", 200},
    {UISelectCharWnd::kDeletePassword, "btn_del", 200},
    {UISelectCharWnd::kUsePassword, "btn_big_used", 200},
    {UISelectCharWnd::kReserveDeletion, "btn_del_res", 5},
    {UISelectCharWnd::kCancelDeletion, "btn_cancel_res", 50},
};

}  // namespace

WindowSpec UISelectCharWnd::GetSpec() {
  return {.id = kWndSelectChar,
          .make = New<UISelectCharWnd>,
          .size = {576, 358},
          .place =
              [](Size screen, Size) {
                return Point{33 + (screen.width - 640) / 2, 65 + (screen.height - 480) / 2};
              },
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself,
          .afterMake =
              [](UIWindow* window) {
                auto* self = static_cast<UISelectCharWnd*>(window);
                const CharSelectData& data = CClientContext::GetInstance().m_charSelectData;
                if (data.secondPassword.mode == CharSelectData::kPasswordIsOff) {
                  self->ShowButton(kUsePassword);
                } else {
                  for (const int id : {kUsePassword, kMakePassword, kDeletePassword}) self->HideButton(id);
                }
              },
          .drawOnFrame =
              [](UIWindow* window) {
                static_cast<UISelectCharWnd*>(window)->DrawFigures();
                return false;
              }};
}

UISelectCharWnd::UISelectCharWnd() : m_openTime(NowMs()) {
  const CharSelectData& data = CClientContext::GetInstance().m_charSelectData;
  m_slotTotal = std::max(data.charCount, data.normalSlotCount);
  m_overLimit = data.charCount > data.normalSlotCount;
  m_pageCount = std::max((m_slotTotal + kColumns - 1) / kColumns, 1);
  m_previews.resize(m_pageCount * kColumns);
}

// ---- Controls ----

void UISelectCharWnd::OnCreate(int /*cx*/, int /*cy*/) {
  LoadCurSlot();
  g_selectedSlot = static_cast<std::uint8_t>(GetSlot(m_curColumn));
  MakeSlots();
  MakeInfoTexts();
  FillPreviews();
  MakeButtons();
  UpdateButtons();
  m_enterId = kBtnOk;
}

void UISelectCharWnd::MakeSlots() {
  for (int column = 0; column < kColumns; ++column) {
    auto* box = m_slots[column] = new UISlotBitmap(column);
    box->SetBitmap("유저인터페이스\\login_interface\\box_select.bmp");
    box->Create(box->m_w, box->m_h);
    box->Move(56 + 163 * column, 40);
    box->m_id = kSlot;
    AddChild(box);
    box->SendMsg(this, UM_SETSTATE, column != m_curColumn);
  }
  if (m_pageCount == 1) return;
  MakeButton(*this, {"scroll1left", kOnePicture}, kPreviousPage, 44, 110);
  MakeButton(*this, {"scroll1right", kOnePicture}, kNextPage, 520, 110);
}

void UISelectCharWnd::MakeInfoTexts() {
  for (int i = 0; i < static_cast<int>(m_infoTexts.size()); ++i) {
    m_infoTexts[i] = MakeChild<UIStaticText>(69 + 144 * (i / 6), 206 + 16 * (i % 6), 90, 15);
  }
  FillInfoTexts();
}

void UISelectCharWnd::FillPreviews() {
  for (int slot = 0; slot < m_slotTotal; ++slot) {
    CHARACTER_INFO* character = GetCharInfo(slot);
    if (!character) continue;
    CharPreviewInfo& preview = m_previews[slot].emplace();
    preview.m_x = 124 + 163 * (slot % kColumns);
    preview.m_y = 157;
    preview.FillFromCharInfo(*character);
  }
}

void UISelectCharWnd::MakeButtons() {
  for (const ButtonRow& row : kButtons) {
    UIBitmapButton* button = MakeButton(*this, row.picture, row.id, 0, 0);
    button->Move(row.isRightEdge ? row.x - button->m_w : row.x, kButtonY);
    button->SetEnable(false);
  }
  GetButton(kCharge)->Move(GetButton(kCharge)->m_x - GetButton(kBtnCancel)->m_w, kButtonY);
  constexpr char kGreyDelete[] = "유저인터페이스\\btn_del_c.bmp";  // not every service has it
  if (CResourceCache::GetInstance().IsExist(kGreyDelete))
    GetButton(kDelete)->SetBitmapName(kGreyDelete, UIBitmapButton::kDisabled);
  for (const int id : {int{kBtnCancel}, int{kCharge}}) GetButton(id)->SetEnable(true);

  m_passwordLabel = MakeChild<UIStaticText>(114, kButtonY + 4, 84, 15);
  m_passwordLabel->SetTextWithEllipsis(GetMsgString(kTextSecurityCode));
  m_passwordLabel->SetShow(false);
}

UIBitmapButton* UISelectCharWnd::GetButton(int id) const {
  const auto found = std::ranges::find(m_children, id, &UIWindow::m_id);
  return found != m_children.end() ? dynamic_cast<UIBitmapButton*>(*found) : nullptr;
}

bool UISelectCharWnd::IsEnabled(int id) const {
  const UIBitmapButton* button = GetButton(id);
  return button && !button->m_disabled;
}

void UISelectCharWnd::ShowButton(int id) {
  UIBitmapButton* button = GetButton(id);
  if (!button) return;
  const auto hide = [this](int other) { GetButton(other)->SetEnable(false); };
  if (id == kBtnOk || id == kDelete) hide(kMake);
  if (id == kMake) {
    hide(kBtnOk);
    hide(kDelete);
  }
  if (id == kUsePassword) m_passwordLabel->SetShow(true);
  button->SetEnable(true);
  Invalidate();
}

void UISelectCharWnd::HideButton(int id) {
  if (id == kUsePassword) m_passwordLabel->SetShow(false);
  if (UIBitmapButton* button = GetButton(id)) button->SetEnable(false);
  Invalidate();
}

// Slots that are no longer paid for can only be emptied.
void UISelectCharWnd::UpdateButtons() {
  if (g_selectedSlot > CClientContext::GetInstance().m_charSelectData.lastPremiumSlot) {
    HideButton(kBtnOk);
    HideButton(kMake);
  } else {
    ShowButton(GetCharInfo(g_selectedSlot) ? int{kBtnOk} : kMake);
  }
  UpdateDeleteButtons();
}

// A character is deleted in two steps: it is reserved for it, and some time later it may go.
void UISelectCharWnd::UpdateDeleteButtons() {
  const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot);
  const bool isReserved = character && character->deletionTime != 0;
  GetButton(kReserveDeletion)->SetEnable(character && !isReserved);
  GetButton(kCancelDeletion)->SetEnable(isReserved);
  GetButton(kDelete)->SetEnable(isReserved);
  GetButton(kDelete)->SetDisable(!isReserved || !CTimeValue(character->deletionTime).IsPast());
  Invalidate();
}

void UISelectCharWnd::FillInfoTexts() {
  std::array<std::string, 12> texts;
  if (const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot)) {
    texts = {character->name, CClientContext::GetInstance().GetJobName(character->job)};
    const int numbers[] = {character->level, character->baseExp, character->hp, character->sp};
    std::ranges::transform(numbers, texts.begin() + 2, [](int number) { return std::to_string(number); });
    std::ranges::transform(character->attr, texts.begin() + 6, [](int number) { return std::to_string(number); });
  }
  for (std::size_t i = 0; i < texts.size(); ++i) m_infoTexts[i]->SetTextWithEllipsis(texts[i]);
}

// ---- The slot of the last run ----

void UISelectCharWnd::LoadCurSlot() {
  const auto slot = static_cast<std::uint32_t>(PlayerSettings().GetNumber(kCurSlot).value_or(0));
  const std::uint32_t page = slot / kColumns;
  m_curPage = page < static_cast<std::uint32_t>(m_pageCount) ? static_cast<int>(page) : 0;
  m_curColumn = static_cast<int>(slot % kColumns);
}

void UISelectCharWnd::SaveCurSlot() const { PlayerSettings().SetNumber(kCurSlot, GetSlot(m_curColumn)); }

// ---- Once a frame ----

void UISelectCharWnd::OnProcess() {
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  const int button = mouse.m_isSwapped ? mouse.m_rightState : mouse.m_leftState;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (button == CMouseDevice::kReleased) windows.DeleteWindow(kWndMenu);
  // A click raises this window over the question for a new name, which has the keys.
  if (!windows.m_modalWnd) windows.BringToFront(windows.GetWindow(kWndChangeName));

  const UIBitmapButton* deleteButton = GetButton(kDelete);
  const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot);
  const bool isDue = character && character->deletionTime != 0 && CTimeValue(character->deletionTime).IsPast();
  if (deleteButton->m_show && deleteButton->m_disabled && isDue) UpdateDeleteButtons();
}
