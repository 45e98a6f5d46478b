#pragma once

#include <string>

#include "ui/frame_window.h"

class UIChatHisBox;
struct ChatTabLine;
struct SubChatWndInfo;

// A history beside the main chat window: a tab that stands alone, or the second history.
class UISubChatHisWnd : public UIFrameWnd {
 public:
  static constexpr int kNoTab = -1;

  explicit UISubChatHisWnd(int index = kNoTab) : m_index(index) {}
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnMove() override;
  void OnLBtnUp(int x, int y) override;
  void Resize(int cx, int cy) override;
  bool GetTransBox(TransBox& box) override;

  void AddLine(const ChatTabLine& line);  // when its tab shows such lines
  UIChatHisBox& GetHistory() const { return *m_history; }
  std::string GetTitle() const;

 private:
  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;
  SubChatWndInfo* FindTab() const;
  void KeepPlace();

  int m_index;  // in m_subChatWndOff
  UIChatHisBox* m_history = nullptr;
};
