#pragma once

#include <array>
#include <cstdint>

#include "login/windows/store_password_input_wnd.h"
#include "net/packet_names.h"
#include "ui/window_mgr.h"

class UIBitmapButton;

// Asks for the second password, a code of four digits. Its keys are pressed with the mouse and change their places each
// time, so that nobody learns the code who watches keys or clicks.
class UISecondPasswordInputWnd : public UIStorePasswordInputWnd {
 public:
  static WindowSpec GetSpec();
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void SetMode(Mode mode) override;

  void CreateKeys(std::uint32_t seed);
  void ShuffleKeys();
  int IndexOfDigit(int digit) const;
  void DisableAll();

  static constexpr int kCodeLength = 4;
  static constexpr int kChange = 248;  // button, which others press, too
  std::array<int, 10> m_digitOrder{};  // by place, as the server's number orders them

 protected:
  static WindowSpec MakeSpec(WindowId id, UIWindow* (*make)());
  bool IsComplete(Row row) const { return m_input[row].size() == kCodeLength; }
  void SendCode(int packet, Row row);  // and wait for the answer

  // What the finished rows are for.
  virtual void SendCurrentCode() { SendCode(PACKET_CH_SECOND_PASSWORD, kCode); }
  virtual void SendNewCode();
  virtual bool IsOldCodeNeeded() const { return true; }

 private:
  void MakeCommandButtons();
  void ShowAcceptButton(bool isOk);
  void PressDigit(int digit);
  void Reset();
  void Accept();
  void Refuse(int message, Mode mode);
  void BeginChange();
  void Quit();
  UIBitmapButton* GetButton(int id) const;
  void DrawRow(Row row, bool isActive, bool isOpen);

  std::array<UIBitmapButton*, 10> m_keys{};  // by place in the order
};
