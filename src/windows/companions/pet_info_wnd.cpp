#include <string>
#include <vector>

#include "app/messages.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/ask_mode.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/menu_back.h"
#include "ui/window_spec.h"
#include "windows/companions/named_companion_wnd.h"
#include "windows/companions/pet_egg.h"
#include "windows/companions/sheet.h"
#include "windows/companions/windows.h"

namespace {

class UIPetInfoWnd : public UINamedCompanionWnd {
 public:
  explicit UIPetInfoWnd(CClientContext& context = CClientContext::GetInstance())
      : UINamedCompanionWnd({context.m_petClass, context.m_petName, context.m_petNameChanged, ~0, MM_PET_RENAME,
                             kNameTooLong, kRenameIt}),
        m_context(context) {}

 private:
  static constexpr int kTitle = 584, kWearsOne = 598, kWearsNone = 600, kNameTooLong = 682, kRenameIt = 683;  // texts
  enum PetCommand { kFeed = 1, kPerform, kToEgg, kAccessoryOff };
  static constexpr struct {
    int text;
    PetCommand command;
  } kCommands[] = {{592, kFeed}, {593, kPerform}, {595, kAccessoryOff}, {594, kToEgg}};

  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeCloseButton();
    MakeNameControls(24, 230);
    MakeChild<UINoneVisibleButton>(150, 44, 120, 18)->m_id = kBtnCommands;
    UIWindow* arrow =
        MakeButton(*this, {"basic_interface\\txtbox_btn", kEndingsAbc}, kBtnCommands, 0, 0, "Pet Command");
    arrow->Move(270 - arrow->m_w, 44);
  }

  void OnDraw() override {
    ClearDC(CSkinMgr::GetInstance().GetColorChip(2, 2));
    DrawBody(DrawTitleBar(false, {}));
    DrawLowerCorners(*this);
    DrawGivenName();
    DrawSheet(*this, {{5, 2, GetMsgString(kTitle)},
                      {100, 24, GetMsgString(kTextName)},
                      {100, 44, GetMsgString(kTextLevel)},
                      {135, 44, std::to_string(m_context.m_petLevel)},
                      {100, 69, GetMsgString(kTextHunger)},
                      {145, 69, GetHungerWord()},
                      {100, 89, GetMsgString(kTextIntimacy)},
                      {145, 89, GetIntimacyWord()}});
    if (!IsBeastJob(m_context.m_petClass)) return;

    constexpr const char* kCommandText = "< Command >";
    DrawBox(160, 44, 110, 18, Rgb(230, 230, 250));
    DrawPortrait();
    DrawSheet(*this, {{206 - GetTextWidth(kCommandText) / 2, 48, kCommandText},
                      {100, 119, GetMsgString(kTextAccessory)},
                      {100, 139, GetMsgString(m_context.m_petAccessory != 0 ? kWearsOne : kWearsNone)}});
  }

  const char* GetHungerWord() const {
    return GetLadderWord({{10, 667}, {25, 668}, {75, 669}, {90, 670}, {100, 671}}, m_context.m_petHunger);
  }

  // Three jobs tell the coldest feelings apart.
  const char* GetIntimacyWord() const {
    const int job = m_context.GetEffectiveJob(), intimacy = m_context.m_petIntimacy;
    if (IsPetKeeperJob(job) && intimacy <= 40) return GetLadderWord({{20, 1022}, {40, 1021}}, intimacy);
    return GetLadderWord({{100, 672}, {250, 673}, {750, 669}, {900, 674}, {1000, 675}}, intimacy);
  }

  void DrawPortrait() {
    const std::string picture = m_context.GetPetIllustName(m_context.m_petClass);
    if (CResourceCache::GetInstance().IsExist(picture)) return DrawBitmap(5, 21, GetInterfaceBitmap(picture), false);
    DrawMonster(*this, m_context.m_petClass, {5, 21, 5 + 90, 21 + 155},
                [](const CSprRes& sprite, const CActMotion& motion) {
                  const CActLayer& first = motion.layers.front();
                  const SprImage& image = *sprite.GetImage(first.imageType, first.image);
                  return Point{(90 - image.width) / 2 - first.x, (134 - image.height) / 2 - first.y};
                });
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESHTEXT) Invalidate();
    if (message.id != UM_COMBOBOX_SELECTED) return UIFrameWnd::OnMessage(message);
    if (message.a >= 0 && message.a < std::ssize(kCommands)) Order(kCommands[message.a].command);
    return 0;
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk || command.id == kBtnClose) RecordCommand(command);
    if (command.id == kBtnOk) return Rename();
    if (command.id == kBtnClose) return Close();
    if (command.id != kBtnCommands) return;
    std::vector<std::string> entries;
    for (const auto& entry : kCommands) entries.emplace_back(GetMsgString(entry.text));
    OpenDropList(entries, 160, 44, 110, 64);
  }

  void Order(PetCommand command) {
    if (command == kFeed && !Confirm(GetMsgString(kTextFeedItNow))) return;
    AskMode(MM_PET_COMMAND, command);
    if (command == kToEgg) ForgetHatchedPet();
  }

  CClientContext& m_context;
};

}  // namespace

void AddPetInfoWnd() {
  AddWindowSpec({.id = kWndPetInfo,
                 .make = New<UIPetInfoWnd>,
                 .size = {280, 160},
                 .place = PlaceScaled(185, 400, -60),
                 .info = kPetInfoInfo,
                 .mayOpen = [] { return CClientContext::GetInstance().m_petClass != -1; }});
}
