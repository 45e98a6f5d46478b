// Somebody comes into sight: standing, just come into being, or in the middle of a walk.
#include <algorithm>
#include <array>

#include "actors/pc/pc.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "net/packed_pos.h"
#include "packets/routes.h"
#include "ui/signs/actor_mark_wnd.h"
#include "world/world.h"

namespace {

// Where a number lies in a packet. One that the packet lacks reads 0.
struct Field {
  int offset = 0, size = 0;

  explicit operator bool() const { return size != 0; }
  int Read(Packet packet) const {
    return size == 4 ? packet.I32(offset) : size == 2 ? packet.I16(offset) : size == 1 ? packet.U8(offset) : 0;
  }
};

constexpr Field Byte(int offset) { return {offset, 1}; }
constexpr Field Short(int offset) { return {offset, 2}; }
constexpr Field Long(int offset) { return {offset, 4}; }

// The fields that the packets of one family share. `place` is the packed cell, followed by the two sizes, or the
// packed move.
struct AppearLayout {
  Field type{}, id, speed, bodyState, healthState, option, job, head, weapon, accessory1, startTime{}, shield{},
      accessory2, accessory3, headPalette, bodyPalette, headDir, robe{}, guild{}, emblem{}, icon{}, effects{}, petAct,
      sex;
  int place;
};

// clang-format off
constexpr AppearLayout kStand078{
    .type = Byte(2), .id = Long(3), .speed = Short(7), .bodyState = Short(9), .healthState = Short(11),
    .option = Short(13), .job = Short(15), .head = Short(17), .weapon = Short(19), .accessory1 = Short(21),
    .shield = Short(23), .accessory2 = Short(25), .accessory3 = Short(27), .headPalette = Short(29),
    .bodyPalette = Short(31), .headDir = Short(33), .guild = Long(35), .emblem = Short(39), .icon = Short(41),
    .effects = Short(43), .petAct = Byte(45), .sex = Byte(46), .place = 47};
constexpr AppearLayout kStand079{
    .id = Long(2), .speed = Short(6), .bodyState = Short(8), .healthState = Short(10), .option = Short(12),
    .job = Short(14), .head = Short(16), .weapon = Short(18), .accessory1 = Short(20), .shield = Short(22),
    .accessory2 = Short(24), .accessory3 = Short(26), .headPalette = Short(28), .bodyPalette = Short(30),
    .headDir = Short(32), .guild = Long(34), .emblem = Short(38), .icon = Short(40), .effects = Short(42),
    .petAct = Byte(44), .sex = Byte(45), .place = 46};
constexpr AppearLayout kStand07C{
    .type = Byte(2), .id = Long(3), .speed = Short(7), .bodyState = Short(9), .healthState = Short(11),
    .option = Short(13), .job = Short(21), .head = Short(15), .weapon = Short(17), .accessory1 = Short(19),
    .shield = Short(23), .accessory2 = Short(25), .accessory3 = Short(27), .headPalette = Short(29),
    .bodyPalette = Short(31), .headDir = Short(33), .petAct = Byte(35), .sex = Byte(36), .place = 37};
constexpr AppearLayout kStand1D8{
    .id = Long(2), .speed = Short(6), .bodyState = Short(8), .healthState = Short(10), .option = Short(12),
    .job = Short(14), .head = Short(16), .weapon = Long(18), .accessory1 = Short(22), .accessory2 = Short(24),
    .accessory3 = Short(26), .headPalette = Short(28), .bodyPalette = Short(30), .headDir = Short(32),
    .guild = Long(34), .emblem = Short(38), .icon = Short(40), .effects = Short(42), .petAct = Byte(44),
    .sex = Byte(45), .place = 46};
constexpr AppearLayout kStand22A{
    .id = Long(2), .speed = Short(6), .bodyState = Short(8), .healthState = Short(10), .option = Long(12),
    .job = Short(16), .head = Short(18), .weapon = Long(20), .accessory1 = Short(24), .accessory2 = Short(26),
    .accessory3 = Short(28), .headPalette = Short(30), .bodyPalette = Short(32), .headDir = Short(34),
    .guild = Long(36), .emblem = Short(40), .icon = Short(42), .effects = Long(44), .petAct = Byte(48),
    .sex = Byte(49), .place = 50};
constexpr AppearLayout kStand857{
    .type = Byte(4), .id = Long(5), .speed = Short(9), .bodyState = Short(11), .healthState = Short(13),
    .option = Long(15), .job = Short(19), .head = Short(21), .weapon = Long(23), .accessory1 = Short(27),
    .accessory2 = Short(29), .accessory3 = Short(31), .headPalette = Short(33), .bodyPalette = Short(35),
    .headDir = Short(37), .robe = Short(39), .guild = Long(41), .emblem = Short(45), .icon = Short(47),
    .effects = Long(49), .petAct = Byte(53), .sex = Byte(54), .place = 55};

constexpr AppearLayout kMove07B{
    .id = Long(2), .speed = Short(6), .bodyState = Short(8), .healthState = Short(10), .option = Short(12),
    .job = Short(14), .head = Short(16), .weapon = Short(18), .accessory1 = Short(20), .startTime = Long(22),
    .shield = Short(26), .accessory2 = Short(28), .accessory3 = Short(30), .headPalette = Short(32),
    .bodyPalette = Short(34), .headDir = Short(36), .guild = Long(38), .emblem = Short(42), .icon = Short(44),
    .effects = Short(46), .petAct = Byte(48), .sex = Byte(49), .place = 50};
constexpr AppearLayout kMove1DA{
    .id = Long(2), .speed = Short(6), .bodyState = Short(8), .healthState = Short(10), .option = Short(12),
    .job = Short(14), .head = Short(16), .weapon = Long(18), .accessory1 = Short(22), .startTime = Long(24),
    .accessory2 = Short(28), .accessory3 = Short(30), .headPalette = Short(32), .bodyPalette = Short(34),
    .headDir = Short(36), .guild = Long(38), .emblem = Short(42), .icon = Short(44), .effects = Short(46),
    .petAct = Byte(48), .sex = Byte(49), .place = 50};
constexpr AppearLayout kMove22C{
    .type = Byte(2), .id = Long(3), .speed = Short(7), .bodyState = Short(9), .healthState = Short(11),
    .option = Long(13), .job = Short(17), .head = Short(19), .weapon = Long(21), .accessory1 = Short(25),
    .startTime = Long(27), .accessory2 = Short(31), .accessory3 = Short(33), .headPalette = Short(35),
    .bodyPalette = Short(37), .headDir = Short(39), .guild = Long(41), .emblem = Short(45), .icon = Short(47),
    .effects = Long(49), .petAct = Byte(53), .sex = Byte(54), .place = 55};
constexpr AppearLayout kMove856{
    .type = Byte(4), .id = Long(5), .speed = Short(9), .bodyState = Short(11), .healthState = Short(13),
    .option = Long(15), .job = Short(19), .head = Short(21), .weapon = Long(23), .accessory1 = Short(27),
    .startTime = Long(29), .accessory2 = Short(33), .accessory3 = Short(35), .headPalette = Short(37),
    .bodyPalette = Short(39), .headDir = Short(41), .robe = Short(43), .guild = Long(45), .emblem = Short(49),
    .icon = Short(51), .effects = Long(53), .petAct = Byte(57), .sex = Byte(58), .place = 59};
// clang-format on

enum Arrival { kComesStanding, kComesSpawning, kComesMoving };

enum Generation {
  kFirstForm,   // the weapon is a kind, and the shield stands by itself
  kSecondForm,  // the weapon holds the items of both hands
  kThirdForm,   // no head stands for a pet any more
  kTypedForm,   // the object type, not the job, tells players from the rest
};

// The last five are offsets; 0: the packet has no such field. At `health` lie the greatest HP, the HP and the size of
// their gauge.
struct AppearPacket {
  std::uint16_t id;
  const AppearLayout& layout;
  Arrival arrival;
  Generation generation;
  bool keepsLevel;
  int stance, level, balloon, health, name;
};

// clang-format off
constexpr AppearPacket kAppearPackets[] = {
    // id, fields, how he comes, generation, whether he keeps the level; stance, level, balloon, health, name
    {0x0078, kStand078, kComesStanding, kFirstForm,  false, 52, 53,  0,  0,  0},
    {0x0079, kStand079, kComesSpawning, kFirstForm,  false,  0, 51,  0,  0,  0},
    {0x007B, kMove07B,  kComesMoving,   kFirstForm,  false,  0, 58,  0,  0,  0},
    {0x007C, kStand07C, kComesSpawning, kFirstForm,  true,   0, 42,  0,  0,  0},
    {0x01D8, kStand1D8, kComesStanding, kSecondForm, false, 51, 52,  0,  0,  0},
    {0x01D9, kStand1D8, kComesSpawning, kSecondForm, false,  0, 51,  0,  0,  0},
    {0x01DA, kMove1DA,  kComesMoving,   kSecondForm, false,  0, 58,  0,  0,  0},
    {0x022A, kStand22A, kComesStanding, kThirdForm,  false, 55, 56,  0,  0,  0},
    {0x022B, kStand22A, kComesSpawning, kThirdForm,  true,   0, 55,  0,  0,  0},
    {0x022C, kMove22C,  kComesMoving,   kThirdForm,  true,   0, 63,  0,  0,  0},
    {0x02EC, kMove856,  kComesMoving,   kThirdForm,  true,   0, 67, 69,  0, 71},
    {0x02ED, kStand22A, kComesSpawning, kThirdForm,  true,   0, 55, 57,  0,  0},
    {0x02EE, kStand22A, kComesStanding, kThirdForm,  false, 55, 56, 58,  0,  0},
    {0x07F7, kMove856,  kComesMoving,   kThirdForm,  true,   0, 67, 69,  0, 71},
    {0x07F8, kStand857, kComesSpawning, kTypedForm,  true,   0, 60, 62,  0, 64},
    {0x07F9, kStand857, kComesStanding, kTypedForm,  true,  60, 61, 63,  0, 65},
    {0x0856, kMove856,  kComesMoving,   kThirdForm,  true,   0, 67, 69,  0, 71},
    {0x0857, kStand857, kComesStanding, kTypedForm,  true,  60, 61, 63,  0, 65},
    {0x0858, kStand857, kComesSpawning, kTypedForm,  true,   0, 60, 62,  0, 64},
    {0x090F, kStand857, kComesSpawning, kTypedForm,  true,   0, 60, 62, 64, 73},
    {0x0914, kMove856,  kComesMoving,   kTypedForm,  true,   0, 67, 69, 71, 80},
    {0x0915, kStand857, kComesStanding, kTypedForm,  true,  60, 61, 63, 65, 74},
};
// clang-format on

// One packet on its way to its actor.
class Appearance {
 public:
  Appearance(CGameMode& mode, Packet packet, const AppearPacket& form)
      : m_mode(mode), m_packet(packet), m_form(form), m_type(form.layout.type.Read(packet)), m_look(ReadLook()) {}

  void Show() {
    StoreName();
    if (m_form.arrival == kComesMoving) m_context.AdjustServerTime(m_form.layout.startTime.Read(m_packet));
    CGameActor* known = m_mode.m_world->FindActorById(m_look.gid);
    m_isNew = !known;
    CGameActor& actor = known ? *known : CreateActor();
    if (!actor.m_isPc) m_look.sex = 0;
    if (m_form.arrival == kComesMoving) {
      StartWalk(actor);
    } else {
      Place(actor);
    }
    if (!IsCreatureSpawn()) {
      NoteCompanion(actor);
      if (WearsEmblem(actor)) m_mode.AttachEmblemWnd(actor, m_look.guildId, m_look.emblemVersion);
    }
    SetCreatureGuild(actor);
    // His sheet may have come first.
    if (m_context.IsHomunId(GetId())) m_context.m_homunActorValue = actor.GetEffectiveJob();
    if (m_context.IsMerId(GetId())) m_context.m_merActorValue = actor.GetEffectiveJob();
    const int level = m_packet.I16(m_form.level);
    if (m_form.keepsLevel) actor.m_level = static_cast<std::int16_t>(level);
    if (m_form.balloon) actor.m_actorValue = m_packet.I16(m_form.balloon);
    if (m_form.health) ShowHealth(actor);
    if (!IsCreatureSpawn()) m_mode.ApplyEffectState(m_look.gid, m_look.effectState, level, m_look.lookValue2);
  }

 private:
  static constexpr int kTypePlayer = 0;

  bool IsTyped() const { return m_form.generation == kTypedForm; }
  bool IsTypedCreature() const { return IsTyped() && m_type != kTypePlayer; }
  bool IsCreatureSpawn() const { return m_form.id == 0x007C; }
  // The older forms tell a creature's level as its head.
  bool IsPet() const {
    return m_form.generation <= kSecondForm ? m_look.head == CGameActor::kPetLevel : m_type == kTypePet;
  }
  int GetId() const { return static_cast<int>(m_look.gid); }

  ActorLook ReadLook() const {
    const AppearLayout& at = m_form.layout;
    ActorLook look;
    look.gid = at.id.Read(m_packet);
    look.speed = at.speed.Read(m_packet);
    look.bodyState = at.bodyState.Read(m_packet);
    look.healthState = at.healthState.Read(m_packet);
    look.effectState = at.option.Read(m_packet);
    look.job = at.job.Read(m_packet);
    look.head = at.head.Read(m_packet);
    look.weapon = at.weapon.Read(m_packet);
    look.shield = (IsTypedCreature() && m_form.arrival != kComesMoving ? at.emblem : at.shield).Read(m_packet);
    look.accessory1 = at.accessory1.Read(m_packet);
    look.accessory2 = at.accessory2.Read(m_packet);
    look.accessory3 = at.accessory3.Read(m_packet);
    look.headPalette = at.headPalette.Read(m_packet);
    look.bodyPalette = at.bodyPalette.Read(m_packet);
    look.headDir = at.headDir.Read(m_packet);
    look.robe = at.robe.Read(m_packet);
    look.guildId = at.guild.Read(m_packet);
    look.emblemVersion = at.emblem.Read(m_packet);
    look.lookValue1 = at.icon.Read(m_packet);
    look.lookValue2 = at.effects.Read(m_packet);
    look.petActKind = at.petAct.Read(m_packet);
    look.sex = at.sex.Read(m_packet);
    return look;
  }

  void StoreName() {
    if (!m_form.name || static_cast<int>(m_packet.Size()) <= m_form.name) return;
    std::string& name = m_mode.m_actorNames[m_look.gid];
    if (m_form.arrival != kComesMoving || name.empty()) name = m_packet.Text(m_form.name);
  }

  bool IsMadeByJob() const {
    if (IsTyped()) return m_type != kTypePlayer;
    return IsCreatureSpawn() || IsNpcOrMonsterJob(m_look.job) || CClientContext::IsHomunJob(m_look.job) ||
           m_type == kTypeMercenary;
  }

  CGameActor& CreateActor() {
    const bool isByJob = IsMadeByJob();
    CGameActor& actor = *m_mode.m_world->AddActor(isByJob ? m_mode.NewActorByJob(m_look.job) : std::make_unique<CPc>());
    if (m_form.layout.type) actor.m_objectType = static_cast<std::uint8_t>(m_type);
    if (isByJob && !IsTyped()) {
      if (m_context.IsHomunId(GetId())) m_context.m_homunKnown = 1;
      if (m_context.IsMerId(GetId())) m_context.m_merKnown = 1;
    }
    const bool isMarked = m_mode.m_partyMarks.contains(m_look.gid) || m_mode.m_guildMarks.contains(m_look.gid);
    if (isMarked && m_form.generation != kFirstForm && !IsTypedCreature()) actor.SetEntryValue(1);
    return actor;
  }

  // Only a player's character knows the newer messages for standing.
  void Place(CGameActor& actor) const {
    const int place = m_form.layout.place;
    const CellPos cell = DecodeCellPos(m_packet.ReadAt(place));
    const int stance = m_form.stance ? m_packet.U8(m_form.stance) : 0;
    ActorInfo info{m_look, cell.x, cell.y, cell.dir, m_packet.U8(place + 3), m_packet.U8(place + 4), stance};
    const bool isNewer = m_form.generation != kFirstForm && !IsTypedCreature() && actor.m_isPc;
    if (!m_isNew) {
      actor.SendMsg(nullptr, isNewer ? AM_STAND_AT2 : AM_STAND_AT, ToMsgArg(&info));
      return;
    }
    const AppearKind how = m_form.arrival == kComesStanding         ? kAppearAtOnce
                           : IsCreatureSpawn() || IsTypedCreature() ? kAppearFadingIn
                                                                    : kAppearWithEffect;
    actor.SendMsg(nullptr, isNewer ? AM_APPEAR2 : AM_APPEAR, ToMsgArg(&info), how);
  }

  void StartWalk(CGameActor& actor) const {
    const MovePos move = DecodeMovePos(m_packet.ReadAt(m_form.layout.place));
    const auto startTime = static_cast<std::uint32_t>(m_form.layout.startTime.Read(m_packet));
    ActorMoveInfo info{m_look, {startTime, move.srcX, move.srcY, move.subX, move.subY, move.dstX, move.dstY}};
    const bool isNewer = m_form.generation != kFirstForm;
    if (m_isNew) {
      actor.SendMsg(nullptr, isNewer ? AM_APPEAR_MOVING2 : AM_APPEAR_MOVING, ToMsgArg(&info));
      return;
    }
    if (isNewer && actor.m_entryValue) {
      for (auto* marks : {&m_mode.m_partyMarks, &m_mode.m_guildMarks}) {
        if (const auto mark = marks->find(m_look.gid); mark != marks->end()) mark->second.cell = {move.dstX, move.dstY};
      }
    }
    actor.SendMsg(nullptr, isNewer ? AM_MOVE_TO2 : AM_MOVE_TO, ToMsgArg(&info));
  }

  void NoteCompanion(CGameActor& actor) {
    if (IsPet()) {
      if (m_context.IsPetId(GetId())) m_context.m_petAccessory = m_look.accessory1;
      const bool keepsActions = m_form.health && actor.GetLookId1() != 0;
      if (m_look.accessory1 != 0 && !keepsActions) actor.SetActName(m_context.GetPetAccActName(m_look.accessory1));
    }
    if (IsOwnHomun()) m_context.m_homunKnown = 1;
    if (IsOwnMercenary()) m_context.m_merKnown = 1;
  }

  bool IsOwnHomun() const { return IsTyped() && m_type == kTypeHomun && m_context.IsHomunId(GetId()); }
  bool IsOwnMercenary() const { return IsTyped() && m_type == kTypeMercenary && m_context.IsMerId(GetId()); }

  bool WearsEmblem(const CGameActor& actor) const {
    if (!m_context.IsPvpMap() || IsPet() || IsOwnHomun() || IsOwnMercenary() || actor.m_emblemWnd) return false;
    const int job = actor.GetEffectiveJob();
    const bool isPlayer = IsTyped() && !m_form.health ? m_type == kTypePlayer : CClientContext::IsPcJob(job);
    return isPlayer || CClientContext::IsJobIn1285To1287(job);
  }

  // Guards and flags carry their guild where players carry their hats.
  void SetCreatureGuild(CGameActor& actor) const {
    const int job = m_isNew ? m_look.job : actor.GetEffectiveJob();
    if (IsTyped() ? m_type == kTypePlayer : job == kPortalJob || !IsNpcOrMonsterJob(job)) return;
    const int guild = m_look.accessory2 << 16 | (m_look.accessory3 & 0xFFFF);
    if (guild != 0 && (m_isNew || actor.GetLookId1() == 0)) {
      actor.SetLookIds(guild, IsTyped() ? m_look.emblemVersion : m_look.shield);
    }
  }

  void ShowHealth(CGameActor& actor) const {
    constexpr int kLargestGauge = 14;  // as wide as the smallest screen
    const int size = std::min<int>(m_packet.U8(m_form.health + 8), kLargestGauge);
    const bool isResized = size != 0 && actor.m_monsterGageSize == 0;
    if (isResized) actor.m_monsterGageSize = size;
    constexpr int kWithGauge[] = {kTypePlayer, kTypeMonster, kTypeHomun, kTypeMercenary, kTypeElemental};
    if (std::ranges::count(kWithGauge, m_type) == 0) return;
    actor.SendMsg(nullptr, AM_SHOW_MONSTER_GAUGE, m_packet.I32(m_form.health + 4), m_packet.I32(m_form.health),
                  isResized);
  }

  CGameMode& m_mode;
  CClientContext& m_context = CClientContext::GetInstance();
  const Packet m_packet;
  const AppearPacket& m_form;
  const int m_type;
  ActorLook m_look;
  bool m_isNew = false;
};

void OnActorAppears(CGameMode& mode, Packet packet) {
  Appearance(mode, packet, *std::ranges::find(kAppearPackets, packet.Id(), &AppearPacket::id)).Show();
}

constexpr auto kAppearanceRoutes = [] {
  std::array<Route, std::size(kAppearPackets)> routes{};
  std::ranges::transform(kAppearPackets, routes.begin(), [](const AppearPacket& form) {
    return Route{form.id, OnActorAppears};
  });
  return routes;
}();

}  // namespace

Routes GetAppearanceRoutes() { return kAppearanceRoutes; }
