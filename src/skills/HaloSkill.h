#pragma once
#include "skills/BaseSkill.h"

// An aura: from the first fight of the battle on it gives something to everybody on one side, and takes it back from
// whoever falls, and from all when it ends.
class HaloSkill : public BaseSkill {
public:
    template <class T>
    static void Register(int skillID) {
        BaseSkill::Register<T>(skillID, CastAnimaType::SpecialAnima);
    }

    void Init(Fighter* actor, std::shared_ptr<SkillInfo> data, SkillUI* ui) override;
    void Despose() override;

protected:
    virtual void OnAddBuff(Fighter* fighter) = 0;
    virtual void OnRemoveBuff(Fighter* fighter) = 0;

    bool actOnEnemy = false;  // or on friends, the actor included
    bool Covers(const Fighter* fighter) const;

private:
    void Spread();
    void OnFighterRegistered(Fighter* fighter);
    void OnFighterWipeOut(Fighter* fighter);
    void Give(Fighter* fighter);

    bool isActed = false;
    FighterList buffedFighters;
};

// The aura that raises one attribute of all friends by Level(A, B).
template <auto attribute>
class AttrHalo : public HaloSkill {
protected:
    void OnAddBuff(Fighter* fighter) override { fighter->attribute.get()->*attribute += Bonus(); }
    void OnRemoveBuff(Fighter* fighter) override { fighter->attribute.get()->*attribute -= Bonus(); }

private:
    auto Bonus() const {
        return static_cast<std::decay_t<decltype(m_actor->attribute.get()->*attribute)>>(Level(A, B));
    }
};
