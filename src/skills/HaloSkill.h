#pragma once
#include "skills/BaseSkill.h"

// An aura: active from the first fight of the battle. It changes all fighters on one side, and reverts the change when
// a fighter dies or the aura ends. Fighters who join the battle or are revived get it as well.
class HaloSkill : public BaseSkill {
public:
    template <class T>
    static void Register(int skillID) {
        BaseSkill::Register<T>(skillID, CastAnimaType::SpecialAnima);
    }

    void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) override;
    void Despose() override;

    // Called for each ambusher who joins the fight. Only auras on enemies reach him.
    void OnAmbusherJoined(Fighter* ambusher);

protected:
    virtual void OnAddBuff(Fighter* fighter) = 0;
    virtual void OnRemoveBuff(Fighter* fighter) = 0;

    bool actOnEnemy = false;  // false: the aura affects friends and the caster himself
    bool IsAffected(const Fighter* fighter) const;

private:
    void ApplyBuffToAll();
    void OnFighterJoined(Fighter* fighter);
    void OnFighterWipeOut(Fighter* fighter);
    void AddBuffTo(Fighter* fighter);

    bool isActed = false;
    FighterList buffedFighters;
};

// An aura that raises one attribute of all friends by A, plus B per skill level (values of the skill's table row).
// Subclasses can override Bonus() for another amount, which must be constant during the battle. Shows a text about the
// raise at each friend if one is given.
template <auto attribute, BuffTextType text = BuffTextType::None>
class AttrHalo : public HaloSkill {
protected:
    virtual float Bonus() const { return static_cast<float>(Level(A, B)); }
    void OnAddBuff(Fighter* fighter) override {
        fighter->attribute.get()->*attribute += Amount();
        ShowBuffText(fighter, text);
    }
    void OnRemoveBuff(Fighter* fighter) override { fighter->attribute.get()->*attribute -= Amount(); }

private:
    auto Amount() const { return static_cast<std::decay_t<decltype(m_actor->attribute.get()->*attribute)>>(Bonus()); }
};
