// The recorder: start and stop, the file's name, and what the replay is to show.
#include <array>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/clock.h"
#include "game/notices.h"
#include "replay/controls.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"
#include "replay/windows.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"

namespace {

class UIReplayRECControlWnd : public UIFrameWnd {
  enum Layout { kWaiting, kRecording, kOptions, kNaming };
  enum Button { kStart = 375, kStop, kStartNamed, kOpenOptions, kCloseOptions, kEnd };
  enum Group { kBasicInfo = CReplayMgr::kBasicInfoOption, kAll = 8, kGroups };
  static constexpr int kOptionsTitle = 1971, kEnterName = 1972, kShownData = 1973, kFileOptions = 1974,
                       kFirstTip = 1977;  // texts
  static constexpr int kBarHeight = 34, kOptionsHeight = 200, kIdleMark = 5;

  static constexpr struct {
    const char* label;
    Point place;
  } kGroupBoxes[kGroups] = {{"Basicinfo", {17, 63}}, {"Equip", {17, 81}},     {"Item", {17, 99}},
                            {"Skill", {17, 117}},    {"Guild", kOutOfSight},  {"Party", {104, 81}},
                            {"Chatting", {104, 99}}, {"Shotcut", {104, 117}}, {"ALL", {104, 63}}};

  static bool IsRecording() { return CReplayMgr::GetInstance().GetState() == CReplayMgr::kRecording; }

  template <class T = UIBitmapButton>
  void AddButton(Button id, const char* picture) {
    m_buttons[id - kStart] =
        MakeReplayButton<T>(*this, picture, id, kOutOfSight, GetMsgString(kFirstTip + id - kStart));
  }

  UIStaticText* MakeWhiteLabel(std::string_view text, int width) {
    UIStaticText* label = MakeLabel(*this, text, 0, 0, width, 14);
    label->SetTextColor(255, 255, 255);
    return label;
  }

  void OnCreate(int /*cx*/, int /*cy*/) override {
    const CReplayFileList& files = CReplayFileList::GetInstance();
    AddButton<UIReplayButton>(kStart, "btn_start_");
    AddButton<UIReplayButton>(kStop, "btn_stop_");
    AddButton(kStartNamed, "btn_start_");
    AddButton(kOpenOptions, "btn_save_");
    AddButton(kCloseOptions, "btn_setup_");
    AddButton(kEnd, "btn_close_");
    m_clock = MakeWhiteLabel("000:00:00", 76);
    m_title = MakeWhiteLabel(GetMsgString(kOptionsTitle), 118);
    m_title->SetFont(0, 11);
    for (int i = 0; i < kGroups; ++i) {
      m_groups[i] = MakeCheckBox(*this, kGroupBoxes[i].label, kCheckBox, 0, 0, CReplayMgr::GetInstance().m_options[i]);
    }
    m_userNameBox = MakeCheckBox(*this, "User Defined File Name", kCheckBox, 0, 0, files.m_isUserNameOn);
    m_duplicateBox = MakeCheckBox(*this, "Repeated File Check", kCheckBox, 0, 0, files.m_isDuplicateCheckOn);
    m_nameEdit = MakeEdit(*this, 0, 0, 151, 18, 80, 232);
    m_nameEdit->m_toolTip = GetMsgString(kEnterName);
    SetLayout(IsRecording() ? kRecording : kWaiting);
  }

  void PlaceButton(Button id, int x) { m_buttons[id - kStart]->Move(x, 5); }

  void SetLayout(Layout layout) {
    m_layout = layout;
    m_mark = layout == kOptions ? kIdleMark : 1;
    if (const int height = layout == kOptions ? kOptionsHeight : kBarHeight; height != m_h) Resize(m_w, height);
    for (UIWindow* child : m_children) child->Move(kOutOfSight.x, kOutOfSight.y);
    if (layout == kOptions) {
      PlaceButton(kCloseOptions, 162);
      m_title->Move(42, 12);
      for (int i = 0; i < kGroups; ++i) m_groups[i]->Move(kGroupBoxes[i].place.x, kGroupBoxes[i].place.y);
      m_userNameBox->Move(17, 160);
      m_duplicateBox->Move(17, 178);
    } else if (layout == kNaming) {
      PlaceButton(kStartNamed, 162);
      m_nameEdit->Move(7, 8);
    } else {
      PlaceButton(layout == kRecording ? kStop : kStart, 110);
      PlaceButton(kOpenOptions, 136);
      PlaceButton(kEnd, 162);
      for (const Button id : {kOpenOptions, kEnd}) m_buttons[id - kStart]->SetDisable(layout == kRecording);
      m_clock->Move(32, 12);
    }
    m_nameEdit->m_disabled = layout != kNaming;
    m_enterId = layout == kNaming ? int{kStartNamed} : int{kNoControl};
    m_escId = layout == kNaming ? int{kCloseOptions} : int{kNoControl};
    if (layout == kNaming) UIWindowMgr::GetInstance().SetFocusEdit(m_nameEdit);
    Invalidate();
  }

  bool IsAutoRefresh() const override { return true; }

  void OnDraw() override {
    constexpr ColorRef kOutlines[] = {ColorRef(0x945A63), ColorRef(0xF7C6AD), ColorRef(0xFFFFFF), ColorRef(0xAD7B84)};
    constexpr ColorRef kWhite(0xFFFFFF), kHeading(0x7F3C00);
    ClearDC(ToColorRef(kColorKey));
    DrawRoundBox(0, 0, m_w, kBarHeight, ColorRef(0xF5B899));
    for (int inset = 0; const ColorRef color : kOutlines) {
      DrawRoundBoxOutline(inset, inset, m_w - 2 * inset, kBarHeight - 2 * inset, color);
      ++inset;
    }
    if (m_layout != kNaming) DrawPicture(6, 5, FormatToString("replay_interface\\replay_recrun_%d", m_mark), true);
    if (m_layout != kOptions) return;
    DrawBox(0, kBarHeight, m_w, m_h - kBarHeight, ColorRef(0xDEDEDE));
    DrawBox(4, 38, m_w - 8, 95, kWhite);
    DrawBox(4, 138, m_w - 8, 57, kWhite);
    TextOutWithOutline(10, 42, GetMsgString(kShownData), 0, kHeading, kWhite, 0, 12);
    TextOutWithOutline(10, 142, GetMsgString(kFileOptions), 0, kHeading, kWhite, 0, 12);
  }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_REFRESH:
        if (m_layout == kRecording && !IsRecording()) SetLayout(kWaiting);
        Invalidate();
        return 0;
      case UM_STOREPOS:
        CReplayMgr::GetInstance().m_recWndX = m_x;
        CReplayMgr::GetInstance().m_recWndY = m_y;
        return 0;
      case UM_RECORDTICK:
        Tick();
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    switch (command.id) {
      case kStart:
        return m_userNameBox->m_state ? SetLayout(kNaming) : Start();
      case kStop:
        SetLayout(kWaiting);
        AskMode(MM_REPLAY_REC_STOP);
        return;
      case kStartNamed:
        if (m_nameEdit->m_text.empty()) {
          NoticeBox(GetMsgString(kEnterName));
          return;
        }
        CReplayFileList::GetInstance().SetUserFileName(m_nameEdit->GetText());
        m_nameEdit->SetText("");
        return Start();
      case kOpenOptions:
        return SetLayout(kOptions);
      case kCloseOptions:
        return SetLayout(kWaiting);
      case kEnd:
        SetLayout(kWaiting);
        return Close();
      case kCheckBox:
        return TakeCheck(command.sender, command.value != 0);
    }
  }

  void Start() {
    const WindowRef self(this);
    AskMode(MM_REPLAY_REC_START);  // it tells in a box why not
    if (self) SetLayout(IsRecording() ? kRecording : m_layout);
  }

  // Nothing can be opened in a replay without the basic information.
  void TakeCheck(const UIWindow* box, bool isChecked) {
    CReplayFileList& files = CReplayFileList::GetInstance();
    if (box == m_userNameBox || box == m_duplicateBox) {
      (box == m_userNameBox ? files.m_isUserNameOn : files.m_isDuplicateCheckOn) = isChecked;
      return;
    }
    if (box == m_groups[isChecked ? kAll : kBasicInfo]) {
      for (UICheckBox* group : m_groups) group->SetState(isChecked);
    } else {
      m_groups[isChecked ? kBasicInfo : kAll]->SetState(isChecked);
    }
    Bytes options;
    for (const UICheckBox* group : m_groups) options.push_back(group->m_state != 0);
    CReplayMgr::GetInstance().SetOptions(options);
    Invalidate();
  }

  void Tick() {
    constexpr std::uint32_t kClockInterval = 200;
    m_mark = 1 + NowMs() % 1000 / 250;
    if (ElapsedMs(m_clockTime) <= kClockInterval) return;
    m_clockTime = NowMs();
    const std::uint32_t seconds = ElapsedMs(CReplayMgr::GetInstance().m_startTime) / 1000;
    m_clock->SetText(FormatToString("%03d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60));
    Invalidate();
  }

  Layout m_layout = kWaiting;
  int m_mark = 1;
  std::uint32_t m_clockTime = 0;
  std::array<UIBitmapButton*, kEnd - kStart + 1> m_buttons{};
  std::array<UICheckBox*, kGroups> m_groups{};
  UICheckBox *m_userNameBox = nullptr, *m_duplicateBox = nullptr;
  UIStaticText *m_clock = nullptr, *m_title = nullptr;
  UIEditCtrl* m_nameEdit = nullptr;
};

}  // namespace

void AddReplayRECControlWnd() {
  AddWindowSpec({.id = kWndReplayRECControl,
                 .make = New<UIReplayRECControlWnd>,
                 .size = {194, 34},
                 .place = PlaceShifted(259, 230),
                 .flags = WindowSpec::kRefuseIfOpen});
}
