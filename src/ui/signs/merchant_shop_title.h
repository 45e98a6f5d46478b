#pragma once

#include "ui/window.h"

class UIStaticText;

// The sign over a player who sells or buys.
class UIMerchantShopTitle : public UIWindow {
 public:
  explicit UIMerchantShopTitle(int isBuyingShop);
  void OnCreate(int cx, int cy) override;
  void OnProcess() override;
  void OnDraw() override;
  void OnSetCursor(int x, int y) override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  UIStaticText* m_label = nullptr;
  int m_ownerId = 0;
  int m_isBuyingShop;
  int m_fontStyle = 0;

 private:
  bool m_isPicked = false;  // in a search for shops
};
