#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "login/windows/char_preview.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class UISlotBitmap;
class UIStaticText;
struct CHARACTER_INFO;

// The account's characters, three places to a page. The chosen place is g_selectedSlot; the next run begins with it.
//   select_char_wnd   controls      select_char_draw   what it shows      select_char_commands   what they do
class UISelectCharWnd : public UIFrameWnd {
 public:
  // Its buttons, the characters' menu and the login mode give these by UM_COMMAND.
  enum Command {
    kSlot = 160,
    kMake = 159,
    kDelete = 167,
    kNextPage = 172,
    kPreviousPage = 173,
    kCharge = 240,
    kOtherCharge = 242,
    kRename = 307,
    kRenamed = 308,  // the server has agreed
    kReserveDeletion = 362,
    kCancelDeletion = 363,
    kMakePassword = 371,
    kDeletePassword = 372,
    kUsePassword = 373,
    kReserveMove = 387,
    kMoveHere = 388,
    kReserveMoveOf = 389,  // to 391: of the first, second and third place
  };

  static WindowSpec GetSpec();
  UISelectCharWnd();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnProcess() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  // Some buttons share a place: one that is shown takes it from the others.
  void ShowButton(int id);
  void HideButton(int id);
  void UpdateDeleteButtons();
  void FillInfoTexts();
  void LoadCurSlot();
  void SaveCurSlot() const;

 private:
  static constexpr int kColumns = 3;

  int GetSlot(int column) const { return m_curPage * kColumns + column; }
  UIBitmapButton* GetButton(int id) const;
  bool IsEnabled(int id) const;
  void MakeButtons();
  void UpdateButtons();
  void MakeSlots();
  void MakeInfoTexts();
  void FillPreviews();

  void DrawCounters();
  void DrawSlot(int column);
  void DrawDeletionTime(int column, std::uint32_t time);
  void DrawFigures();  // in every frame

  void RunCommand(UIWindow* sender, int id, MsgArg value);
  void ChooseSlot(const UIWindow* box, bool withMenu);
  void ShowMenu();
  void Step(int direction);
  void Play();
  void MakeChar();
  void Delete();
  void MoveHere();
  void Rename();
  void TakeNewName();
  void OpenPasswordWnd(bool isNew);
  bool TellIfBlocked(const CHARACTER_INFO& character) const;
  bool TellIfOverLimit() const;

  std::vector<std::optional<CharPreviewInfo>> m_previews;  // by slot; none: an empty place
  std::uint32_t m_openTime;
  bool m_busy = false;  // a play or delete request is under way
  int m_curPage = 0, m_curColumn = 0, m_pageCount = 1;
  int m_slotTotal;
  bool m_overLimit;  // more characters than the account may have
  int m_moveSource = -1;
  std::array<UISlotBitmap*, kColumns> m_slots{};
  std::array<UIStaticText*, 12> m_infoTexts{};
  UIStaticText* m_passwordLabel = nullptr;
};
