#include "actors/actor/actor_stage.h"
#include "effects/effect_duration.h"
#include "ui/signs/balloon_text.h"
#include "ui/signs/chat_room_title.h"
#include "ui/signs/gage.h"
#include "ui/signs/merchant_shop_title.h"
#include "world/env_effect.h"
#include "world/view.h"

namespace {

using ActorStatuses = ActorStage;

}  // namespace

TEST_F(ActorStatuses, BodyAndHealthTintAndMark) {
  struct Case {
    int body, health;
    std::uint32_t argb;
    std::string wave;
    int slot = -1;
  };
  const Case cases[] = {{1, 0, 0xFF404040, ""},
                        {2, 0, 0xFF0080FF, "_stonecurse.wav", CGameActor::kFreezeMark},
                        {3, 0, 0xFFFFFFFF, "_stun.wav", CGameActor::kStunMark},
                        {4, 0, 0xFFFFFFFF, "", CGameActor::kSleepMark},
                        {6, 0, 0xFF808080, ""},
                        {0, 0x01, 0xFFFF80FF, "_poison.wav"},
                        {0, 0x81, 0xFFFF32FF, "_poison.wav"},
                        {0, 0x03, 0xFFC83232, "_curse.wav", CGameActor::kCurseMark},
                        {0, 0x04, 0xFFFFFFFF, "_silence.wav", CGameActor::kSilenceMark}};
  BareActor& actor = Add(7);
  for (const Case& each : cases) {
    sounds.clear();
    actor.Tell(AM_SET_OPTION, ActorOptions{each.body, 0, each.health});
    EXPECT_EQ(actor.m_argb, each.argb) << each.body << " " << each.health;
    EXPECT_EQ(sounds.empty() ? "" : sounds.back().name, each.wave);
    EXPECT_EQ(actor.m_isMotionFreezed, each.body == 1 || each.body == 2);
    for (int slot = 0; slot < CGameActor::kAttachSlots; ++slot) EXPECT_EQ(!!actor.m_attached[slot], slot == each.slot);
    actor.Tell(AM_SET_OPTION, ActorOptions{});
    EXPECT_EQ(actor.m_argb, 0xFFFFFFFF);
    EXPECT_FALSE(actor.m_isMotionFreezed || actor.m_isStatusTinted);
    EXPECT_EQ(std::ranges::count(actor.m_attached, nullptr), CGameActor::kAttachSlots);
  }

  CPlayer& player = Mode().GetPlayer();
  player.SetOption(0, 0, 0x11, true);
  player.SetOption(0, 0, 0x11, true);
  EXPECT_TRUE(g_isPlayerBlind);
  EXPECT_EQ(std::ranges::count(Effects(player), 335), 1);
  player.SetOption(0, 0, 0, true);
  EXPECT_FALSE(g_isPlayerBlind || player.HasEffect(334) || player.HasEffect(335));
}

TEST_F(ActorStatuses, WhoHidesTakesCartAndFalconAlong) {
  constexpr int kFalcon = 1 << 4, kHiding = 1 << 1;
  BareActor& actor = Add(7, 4028);
  actor.SetOption(0, kFalcon, 0, true);
  actor.SendMsg(nullptr, AM_SET_STATUS, 673, 1, 3);
  ASSERT_TRUE(actor.m_attached[CGameActor::kCart]);
  EXPECT_EQ(actor.m_attached[CGameActor::kCart]->GetSprRes(), SpriteFiles::Load("이팩트\\손수레2").sprite.get());
  actor.SetOption(0, kFalcon | kHiding, 0, true);
  EXPECT_FALSE(actor.m_isVisibleBody || actor.m_hasShadow);
  EXPECT_FALSE(actor.m_attached[CGameActor::kCart] || actor.m_attached[CGameActor::kFalcon]);
  EXPECT_EQ(Effects(actor), std::vector{16});
  actor.SetOption(0, kFalcon, 0, true);
  EXPECT_TRUE(actor.m_isVisibleBody && actor.m_hasShadow);
  EXPECT_TRUE(actor.m_attached[CGameActor::kCart] && actor.m_attached[CGameActor::kFalcon]);
  actor.SendMsg(nullptr, AM_SET_STATUS, 673, 1, 13);
  EXPECT_FALSE(actor.m_attached[CGameActor::kCart]);

  BareActor& stranger = Add(8);
  stranger.SetOption(0, kHiding | 1 << 5 | 1 << 19, 0, false);
  EXPECT_TRUE(stranger.m_attachedObjects.empty() && stranger.m_effectList.empty()) << "he came hidden";
  EXPECT_EQ(std::ranges::count(stranger.told, AM_CHANGE_JOB), 2);

  stranger.SetOption(0, 0, 0, false);
  stranger.ProcessStatusTimers();
  stranger.SetOption(0, 1, 0, false);
  for (int tick = 0; tick < GetEffectDuration(22); ++tick) stranger.ProcessStatusTimers();
  EXPECT_EQ(Effects(stranger), std::vector{22});
  stranger.ProcessStatusTimers();
  EXPECT_EQ(Effects(stranger), (std::vector{22, 22}));
}

TEST_F(ActorStatuses, ShowTheirEffectsWhileTheyLastAndAgainOnANewActor) {
  struct Case {
    int status, value;
    std::vector<int> afterTwoOns, afterOff, again;
  };
  const Case cases[] = {
      {2, 0, {166}, {}, {166}},
      {86, 0, {203, 166}, {}, {203}},
      {97, 0, {655}, {656}, {655}},
      {103, 0, {367, 474}, {}, {474}},
      {110, 0, {}, {}, {375}},
      {149, 0, {}, {}, {424}},
      {159, 0, {546, 546}, {546, 546}, {}},
      {232, 0, {418, 544}, {}, {418, 544}},
      {266, 0, {}, {}, {673}},
      {339, 3, {760}, {}, {760}},
      {339, 10, {767}, {}, {}},
      {339, 11, {}, {}, {}},
      {364, 5, {736}, {}, {}},
      {364, 2, {737}, {}, {737}},
      {405, 0, {909}, {909}, {}},
      {422, 0, {823}, {}, {823}},
      {439, 0, {865}, {865}, {}},
      {445, 0, {925}, {}, {925}},
      {9999, 0, {}, {}, {}},
  };
  for (const Case& each : cases) {
    BareActor& actor = Add(7, 0);
    actor.m_isPc = 1;
    for (int times = 0; times < 2; ++times) actor.SendMsg(nullptr, AM_SET_STATUS, each.status, 1, each.value);
    EXPECT_EQ(Effects(actor), each.afterTwoOns) << each.status;
    actor.SendMsg(nullptr, AM_SET_STATUS, each.status, 0, each.value);
    EXPECT_EQ(Effects(actor), each.afterOff) << each.status;
    for (const int effect : each.afterOff) actor.StopEffect(effect);
    Context().m_statusIconList = {{.id = each.status, .value = each.value}};
    actor.ReapplyStatuses();
    EXPECT_EQ(Effects(actor), each.again) << each.status;
    World().RemoveActor(7);
  }
}

TEST_F(ActorStatuses, SomeChangeMoreThanEffects) {
  BareActor& actor = Add(7, 4124);
  actor.SendMsg(nullptr, AM_SET_STATUS, 613, 0);
  EXPECT_EQ(actor.shownJob, 0);

  actor.SendMsg(nullptr, AM_SET_STATUS, 29, 1);
  actor.SetState(kStateAttack);
  EXPECT_EQ(actor.m_baseAction, 64) << "he plays dead";
  actor.SendMsg(nullptr, AM_SET_STATUS, 29, 0);
  EXPECT_EQ(actor.m_baseAction, 0);

  actor.SendMsg(nullptr, AM_SET_STATUS, 651, 1, 1100);
  EXPECT_EQ(actor.shownJob, 1100);
  actor.SendMsg(nullptr, AM_SET_STATUS, 651, 0, 1100);
  EXPECT_EQ(actor.shownJob, 0);

  actor.SendMsg(nullptr, AM_SET_STATUS, 34, 1);
  EXPECT_FALSE(IsCountdownKind2Running());
  Mode().GetPlayer().SendMsg(nullptr, AM_SET_STATUS, 34, 1);
  EXPECT_TRUE(IsCountdownKind2Running());
  EXPECT_EQ(Mode().m_view->m_up.y, -1);

  Context().m_baseLevel = 99;
  actor.ReapplyStatuses();
  EXPECT_TRUE(actor.m_hasLevelAura);

  actor.SendMsg(nullptr, AM_SET_TINT, 1, 2, 3);
  actor.SendMsg(nullptr, AM_SET_TINT, 4, 5, 6);
  EXPECT_EQ(actor.m_argb, 0xFF040506);
  EXPECT_EQ(actor.m_savedArgb, 0xFFFFFFFF);
}

TEST_F(ActorStatuses, WindowsFloatWithTheirActorAndGoWithHim) {
  BareActor& actor = Add(7);
  actor.SendMsg(nullptr, AM_SAY, ToMsgArg("Hello"));
  actor.SendMsg(nullptr, AM_SAY, ToMsgArg(""));
  actor.SendMsg(nullptr, AM_SHOW_SHOP_TITLE, ToMsgArg("Apples"));
  actor.Tell(AM_SHOW_CHATROOM_TITLE, ChatRoomInfo{"Talk", ""});
  actor.SendMsg(nullptr, AM_SHOW_MONSTER_GAUGE, 20, 50);
  for (int times = 0; times < 2; ++times) actor.SendMsg(nullptr, AM_EMOTION, 34);
  Wait(1000);
  EXPECT_EQ(actor.m_attachedObjects.size(), 1u);
  actor.SendMsg(nullptr, AM_REMOVE_EMOTION34);
  EXPECT_TRUE(actor.m_attachedObjects.empty() && !actor.m_attached[CGameActor::kLastingEmotion]);
  EXPECT_EQ(actor.m_balloon->m_lines, std::vector<std::string>{"Hello"});
  EXPECT_NEAR(actor.m_balloon->m_x + actor.m_balloon->m_w / 2, actor.m_screenX, 1);
  EXPECT_NEAR(actor.m_balloon->m_y + actor.m_balloon->m_h, actor.m_shopTitle->m_y + 34, 1);
  EXPECT_LT(actor.m_shopTitle->m_y + 34, actor.m_screenY);
  EXPECT_EQ(actor.m_shopTitle->m_ownerId, 7);
  EXPECT_GT(actor.m_monsterGage->m_y, actor.m_screenY);

  actor.SendMsg(nullptr, AM_SET_STATUS, 360, 1);
  Skip(4000);
  Step();
  EXPECT_FALSE(actor.m_balloon);
  EXPECT_FALSE(actor.m_monsterGage->IsShow());

  const WindowRef<> windows[] = {actor.m_shopTitle.Get(), actor.m_chatTitle.Get(), actor.m_monsterGage.Get()};
  World().RemoveActor(7);
  Windows().ProcessInput();
  for (const WindowRef<>& window : windows) EXPECT_FALSE(window);

  CPlayer& player = Mode().GetPlayer();
  Sent();
  player.SendMsg(nullptr, AM_SHOW_CAST_GAUGE, 100);
  Mode().m_isProgressGaugeOn = 1;
  Skip(101);
  player.UpdateAttachedWindows();
  EXPECT_EQ(SentHex(), "02F1|");
}
