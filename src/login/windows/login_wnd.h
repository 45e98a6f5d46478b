#pragma once

#include <string>
#include <vector>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class UIBitmapButton;
class UIEditCtrl;
class UIStaticText;

// Account name and password. The name is remembered if the player likes, the password never.
class UILoginWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void StoreInfo() override { SaveValues(); }
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  void SaveValues();
  void LoadSaved();
  void OpenRegistration();
  void AddPortalButtons();  // for services that share their accounts with portals

  UIEditCtrl *m_idEdit = nullptr, *m_passwordEdit = nullptr;
  UIBitmapButton* m_cancelButton = nullptr;
  int m_saveId = 0;
  UIStaticText* m_portalText = nullptr;  // shows the chosen portal, where a service has them
  std::vector<std::string> m_portalNames;
  int m_portalListOpen = 0;

 private:
  void RunCommand(int id, int value);
  void Connect();
  void Exit();
  void OpenPortalList();
  void Register();
  void ChoosePortal(int line);
};
