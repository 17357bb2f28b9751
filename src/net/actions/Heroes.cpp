// Heroes, items and stamina: 1111 to 1116, 1122 to 1126, 1154, 1155, 1163 to 1169.
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"
#include "player/UserInfo.h"

// All heroes of the player. They go straight into the player's state; a kind of hero that this client doesn't know ends
// the list.
class Action1111 : public GameAction {
    void DecodePackage() override {
        actionResult.reset();
        bool known = true;
        reader->Records([&] {
            if (!known) return;
            const int typeId = reader->getWORD();
            const int id = reader->getInt();
            const int level = reader->getWORD();
            const int exp = reader->getInt();
            const int star = reader->getWORD();
            const int stage = reader->getWORD();
            const auto fighter = UserInfo::GetFighterDetail(typeId);
            known = fighter != nullptr;
            if (!known) return;
            EquipSlotMap slots = ActionGeneralTranslate::DecodeEquipSlots(*reader, fighter);
            fighter->SetInfo(id, level, star, stage, exp, std::move(slots),
                             ActionGeneralTranslate::DecodeSkills(*reader));
            UserInfo::AddEnableFighter(fighter);
        });
    }
};
static const Registered<Action1111> action1111(ActionType::AllFighterInfo);

class StrengthAction : public GameAction {
protected:
    void Strength() {
        Short("curStrength");
        Short("maxStrength");
        Int("leftCdTime");
    }
    void StrengthPrice() {  // how often more can be bought, and for what
        Short("leftBuyCnt");
        Short("needTypeId");
        Int("costItemCnt");
    }
};

class Action1112 : public StrengthAction {  // the bag and the stamina
    void DecodePackage() override {
        List("Children_1", [&] {
            Short("typeId");
            Int("curNum");
        });
        Strength();
        StrengthPrice();
    }
};
static const Registered<Action1112> action1112(ActionType::AllItemAndStrengthInfo);

class Action1113 : public GameAction {  // a hero puts on a piece of equipment
    void SendParameter() override {
        SendInt("fighterID");
        SendShort("equipTypeID");
        SendShort("equipPositionIndex");
    }
    void DecodePackage() override {
        Short("typeID");
        Int("itemNum");
    }
};
static const Registered<Action1113> action1113(ActionType::FighterPutOnEquip);

class Action1114 : public GameAction {  // sells items
    void SendParameter() override {
        SendShort("typeId");
        SendInt("sellNum");
    }
    void DecodePackage() override {
        Int("getGold");
        Int("curTotalGold");
        Short("sellTypeID");
        Int("curItemNum");
    }
};
static const Registered<Action1114> action1114(ActionType::SellItem);

class Action1115 : public GameAction {  // compounds an item
    void SendParameter() override { SendShort("typeId"); }
    void DecodePackage() override {
        Short("compundTypeID");
        Int("newItemNum");
        List("Children_1", [&] {
            Short("costTypeId");
            Int("curItemNum");
        });
    }
};
static const Registered<Action1115> action1115(ActionType::CompoundItem);

// What replies about one hero have in common.
class HeroAction : public GameAction {
protected:
    void EquipSlots() {
        List("Children_1", [&] {
            Short("position");
            ByteFlag("empty");
            Short("fumoLv");
            Short("equipTypeId");
        });
    }
    void Skill() {
        Short("skillTypeId");
        Short("skillSlotType");
        Short("skillLv");
    }
    void SoulStoneCosts() {  // the hero's own stones, then the universal ones
        Short("ssTypeId");
        Int("costssNum");
        Int("leftssNum");
        Short("gssTypeId");
        Int("costGssNum");
        Int("curGssNum");
    }
};

class Action1116 : public HeroAction {  // the next stage
    void SendParameter() override { SendInt("fighterID"); }
    void DecodePackage() override {
        Short("typeID");
        Int("id");
        Short("lv");
        Short("stage");
        EquipSlots();
        if (ByteFlag("anyNewSkill")) Skill();
    }
};
static const Registered<Action1116> action1116(ActionType::FighterUpStage);

class Action1122 : public HeroAction {  // a new hero for soul stones
    void SendParameter() override {
        SendShort("typeID");
        SendByte("useGeneralStone");
    }
    void DecodePackage() override {
        Short("typeID");
        Int("id");
        Short("lv");
        Int("exp");
        Short("star");
        Short("stage");
        EquipSlots();
        List("Children_2", [&] { Skill(); });
        SoulStoneCosts();
    }
};
static const Registered<Action1122> action1122(ActionType::FighterSummon);

class Action1123 : public HeroAction {  // the next star
    void SendParameter() override {
        SendInt("fighterId");
        SendByte("useGStone");
    }
    void DecodePackage() override {
        Int("fighterId");
        Short("curStar");
        SoulStoneCosts();
    }
};
static const Registered<Action1123> action1123(ActionType::FighterUpStar);

class Action1124 : public GameAction {  // the skill points that came with time
    void DecodePackage() override {
        Int("NextUpdateTimeLeft");
        Short("curSkillPoint");
        Int("nextDimaondCost");
    }
};
static const Registered<Action1124> action1124(ActionType::SkillPointTimeAdd);

class Action1125 : public GameAction {  // the next level of a skill
    void SendParameter() override {
        SendInt("fighterId");
        SendShort("skillSlot");
    }
    void DecodePackage() override {
        Short("slotType");
        Short("typeId");
        Short("lv");
        Short("curSkillPoint");
        Short("nextPointTimeLeft");
        Int("curGold");
    }
};
static const Registered<Action1125> action1125(ActionType::FighterUpSkill);

class Action1126 : public GameAction {  // skill points for diamonds
    void DecodePackage() override {
        Int("NextUpdateTimeLeft");
        Short("curSkillPoint");
        Int("nextDimaondCost");
        Int("curDiamond");
    }
};
static const Registered<Action1126> action1126(ActionType::BuySkillPoint);

class Action1154 : public StrengthAction {
    void DecodePackage() override { Strength(); }
};
static const Registered<Action1154> action1154(ActionType::GetStrengthInfo);

class Action1155 : public StrengthAction {  // stamina for diamonds
    void DecodePackage() override {
        Strength();
        StrengthPrice();
        Int("curItemCnt");
    }
};
static const Registered<Action1155> action1155(ActionType::BuyStrength);

class Action1163 : public StrengthAction {  // stamina from items
    void SendParameter() override {
        SendShort("itemTypeId");
        SendShort("useNum");
    }
    void DecodePackage() override {
        Strength();
        Short("typeId");
        Int("curNum");
    }
};
static const Registered<Action1163> action1163(ActionType::UseStrengthItem);

class Action1164 : public GameAction {  // a hero learns from pills
    void SendParameter() override {
        SendShort("useTypeId");
        SendInt("useNum");
        SendInt("fighterId");
    }
    void DecodePackage() override {
        Int("fighterId");
        Short("curLv");
        Int("gainExp");
        Int("curExp");
        Short("typeId");
        Int("curNum");
    }
};
static const Registered<Action1164> action1164(ActionType::UseExpItemToFighter);

// Items that the bag uses up at once.
class UseItemAction : public GameAction {
protected:
    void SendParameter() override {
        SendInt("itemId");
        SendInt("itemNum");
    }
};

class Action1166 : public UseItemAction {  // the lord learns
    void DecodePackage() override {
        Int("itemLeftNum");
        Int("gainExp");
        Int("curExp");
        Int("curLv");
    }
};
static const Registered<Action1166> action1166(ActionType::UseExpItemToLord);

class Action1167 : public UseItemAction {  // VIP experience
    void DecodePackage() override {
        Int("itemLeftNum");
        Int("gainExp");
        Int("curExp");
        Int("curVipLv");
    }
};
static const Registered<Action1167> action1167(ActionType::UseVipExpItem);

class Action1168 : public PaidAction {  // a card that counts as a payment
    void SendParameter() override {
        SendInt("itemId");
        SendInt("itemNum");
    }
    void DecodePackage() override {
        if (!ShortFlag("result")) return;
        Int("itemLeftNum");
        Paid();
    }
};
static const Registered<Action1168> action1168(ActionType::UseChargeCard);

class Action1169 : public UseItemAction {  // freedom from advertisements
    void DecodePackage() override {
        ShortFlag("result");
        Int("itemLeftNum");
    }
};
static const Registered<Action1169> action1169(ActionType::UseIgnoreAdCard);
