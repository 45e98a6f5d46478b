#include <gtest/gtest.h>

#include "replay/replay_mgr.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/window_mgr.h"

TEST(WindowReplay, KeepsTypedTextsButNoPasswords) {
  constexpr int kHeader = 14;
  UIWindow form;
  form.m_id = kWndMakeChar;
  form.Create(99, 99);
  EXPECT_EQ(form.RecordEditTexts(), 0) << "nothing is being recorded";
  CReplayMgr::GetInstance().SetState(CReplayMgr::kRecording);
  EXPECT_EQ(form.RecordEditTexts(), kHeader);

  auto* name = form.MakeChild<UIEditCtrl>(0, 0, 50, 10);
  form.MakeChild<UIWindow>(0, 0, 50, 10);
  auto* password = form.MakeChild<UIEditCtrl>(0, 20, 50, 10);
  name->SetText("홍길동");
  password->SetText("secret");
  password->m_maskChar = '*';
  EXPECT_EQ(form.RecordEditTexts(), kHeader + 4 + 6 + 4);

  ByteWriter payload;
  payload.U32(2).U32(4).Raw("춘향").U32(0);
  EXPECT_EQ(form.RestoreEditTexts(payload.Data()), 16);
  EXPECT_EQ(name->GetText(), "춘향");
  EXPECT_EQ(password->GetText(), "secret");
  EXPECT_EQ(form.RestoreEditTexts(ByteWriter().U32(0).Data()), 0);
  payload = ByteWriter();
  payload.U32(2).U32(0xFFFFFFFF).Raw("x");
  form.RestoreEditTexts(payload.Data());
  EXPECT_EQ(name->GetText(), "춘향") << "a damaged length";
}
