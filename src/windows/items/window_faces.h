#pragma once

// What packet handlers ask of three windows beyond messages. The window derives from its face, and is found by
// UIWindowMgr::Get<Face>(id).

class AuctionFace {
 public:
  virtual void ClearRegisterItem() = 0;  // forgets the item that was to be sold; then UM_REFRESH
  virtual bool IsToRegister(int index) const = 0;

 protected:
  ~AuctionFace() = default;
};

class MailListFace {
 public:
  virtual void ClearSendForm(int keepsFocus) = 0;  // with 0 the form's first field takes the keyboard
  virtual void OnAttached() = 0;

 protected:
  ~MailListFace() = default;
};

class ShopMakeFace {
 public:
  virtual void PrintBuyList() = 0;  // into the chat

 protected:
  ~ShopMakeFace() = default;
};
