#pragma once

#include <memory>
#include <string>
#include <utility>

#include "actors/actor/actor_stage.h"
#include "actors/objects/skill.h"
#include "base/text.h"

// An actor or unit who writes down what packets do to him. Only messages about effects are carried out.
class Witness : public CSkill {
 public:
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override {
    if (message == AM_ATTACK_ACTION) {
      const auto& hit = *FromMsgArg<const AttackInfo>(a);
      m_targetGid = hit.targetGid;
      Note("attack", hit.targetGid, hit.startTime, hit.attackMotionTime, hit.hitMotionTime, hit.damage, hit.count,
           hit.action, hit.damage2, hit.isCritical, hit.pushX, hit.pushY);
    } else if (message == AM_SKILL_HIT) {
      const auto& hit = *FromMsgArg<const SkillHitInfo>(a);
      Note("hit", hit.skillId, hit.targetGid, hit.startTime, hit.attackMotionTime, hit.hitMotionTime, hit.damage,
           hit.level, hit.count, hit.action, hit.pushX, hit.pushY);
    } else if (message == AM_GROUND_SKILL) {
      const auto& skill = *FromMsgArg<const GroundSkillInfo>(a);
      Note("ground", skill.skillId, skill.level, skill.x, skill.y, skill.startTime);
    } else if (message == AM_SET_OPTION) {
      const auto& options = *FromMsgArg<const ActorOptions>(a);
      Note("options", options.bodyState, options.healthState, options.effectState, options.petActKind);
    } else if (message == AM_SAY) {
      Note("say");
    } else if (message == AM_STOP_EFFECT || message == AM_EFFECT_ENDED) {
      CAbleToMakeEffect::SendMsg(sender, message, a);
    } else {
      Note(std::to_string(message), a, b, c, d);
    }
    return 0;
  }
  void SetState(int state, int) override { Note("state", state); }
  void SetAction(int action, int speed, int motionType) override { Note("action", action, speed, motionType); }
  void InitLook(int job, int, int) override { Note("look", job); }
  void SetLookIds(int guildId, int version) override { Note("guild", guildId, version); }
  void SetHead(int value) override { Note("head", value); }
  void SetWeapon(int value) override { Note("weapon", value); }
  void SetWeaponItems(int value) override { Note("hands", value & 0xFFFF, value >> 16); }
  void SetShield(int value) override { Note("shield", value); }
  void SetAccessory2(int value) override { Note("accessory2", value); }
  void SetLookValue39(int value) override { Note("manner", value); }
  void SetLookValue41(int robe, int) override { Note("robe", robe); }
  void UpdateImf() override { Note("imf"); }

  std::string Take() { return std::exchange(m_notes, {}); }

 private:
  template <class... Values>
  void Note(const std::string& what, Values... values) {
    m_notes += what;
    ((m_notes += ' ' + std::to_string(values)), ...);
    m_notes += '|';
  }

  std::string m_notes;
};

class WitnessStage : public ActorStage {
 protected:
  static constexpr std::uint32_t kAbsent = 404;

  // On the row of the player, so many cells to the east.
  static Witness& AddWitness(std::uint32_t id, int job = 1, int cells = 2) {
    auto& actor = static_cast<Witness&>(*World().AddActor(std::make_unique<Witness>()));
    actor.SetGid(id);
    actor.m_job = job;
    actor.m_pos = Mode().GetWorldPos(100 + cells, 92);
    return actor;
  }

  static Witness& AddUnit(std::uint32_t id, int kind) {
    auto made = std::make_unique<Witness>();
    Witness& unit = *made;
    unit.m_unitGid = id, unit.m_job = kind;
    World().AddSkill(std::move(made));
    return unit;
  }

  static void AddToParty(std::uint32_t id, const std::string& name, bool isConnected = true) {
    Context().AddOrUpdatePartyMember({1, id, id, name, "", 0, !isConnected, Argb()});
  }

  // Ends them too.
  static std::string TakeEffects(CGameActor& actor) {
    std::string text;
    for (const int id : Effects(actor)) {
      text += (text.empty() ? "" : " ") + std::to_string(id);
      actor.StopEffect(id);
    }
    return text;
  }

  std::string TakeSounds() {
    std::string text;
    for (const Sound& sound : std::exchange(sounds, {})) text += sound.name + '|';
    return text;
  }
};
