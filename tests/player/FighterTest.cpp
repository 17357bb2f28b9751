/*
 * Checks a hero's record without windows: health, power, equipment slots, soul stones and the
 * events raised when they change. Own() gives the player a hero with a chosen level, stage,
 * equipment and skills, and the tests then upgrade him or change the bag. Heard collects the
 * events of the listed types in order, and Take() hands them over and empties the list, so each
 * check covers just the steps since the one before.
 */
#include <gtest/gtest.h>

#include "player/PlayerFixture.h"

using enum CustomEventType;

class HeroRecord : public PlayerFixture {
protected:
    // Equipment 501 for hero 1. With full set, the hero wears it from the start, which adds 44
    // health.
    static std::shared_ptr<EquipSlotInfo> Slot(bool full = false) {
        return std::make_shared<EquipSlotInfo>(501, 0, UserInfo::GetFighterDetail(1), full, 1);
    }
    static float Hp(const FighterInfo& fighter) { return fighter.GetCurAttr(FighterAttrEnum::Hp); }
};

// Each level adds 2.5 health. A hero has the same health at a level no matter how he has reached it.
TEST_F(HeroRecord, HeroHealthDependsOnlyOnLevelStageAndStar) {
    const auto fighter = Own(1, 7, 3);
    EXPECT_EQ(Hp(*fighter), 2205);
    // Health is 2200 plus 2.5 for each level above 1, and halves go to the even number: level 4
    // gives 2207.5, shown as 2208, and level 6 gives 2212.5, shown as 2212. Coming back from 6 to
    // 4 must give 2208 again, so rounding errors may not add up.
    for (const auto& [level, health] : {std::pair{4, 2208}, {5, 2210}, {6, 2212}, {4, 2208}}) {
        fighter->UpdateLevel(level);
        EXPECT_EQ(Hp(*fighter), health);
        EXPECT_EQ(Hp(*Own(1, 7, level)), health);
    }
    fighter->UpStage(2, {});
    EXPECT_EQ(Hp(*fighter), 2208 + 7);
    fighter->UpStar(2);
    EXPECT_EQ(Hp(*fighter), 2215 + 7);  // a star raises the growth of all levels
}

TEST_F(HeroRecord, ReloadingAHeroKeepsHisAttributes) {
    // Level 21 adds 20 x 2.5 = 50, and the worn equipment 44. Loading the same hero a second time
    // must replace his record, not add the bonuses or the hero again.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Hp(*Own(1, 7, 21, 3, {{1, Slot(true)}})), 2200 + 50 + 7 + 70 + 44);
    EXPECT_EQ(UserInfo::enableFighterList.size(), 1u);
}

TEST_F(HeroRecord, HeroLevelUpEventIsRaisedOnlyWhenTheLevelRises) {
    Heard heard({Fighter_Level_Up, Fighter_Power_Change, Change_FighterInfo});
    const auto fighter = Own(1, 7, 1);
    EXPECT_EQ(heard.Take(), std::vector{Fighter_Power_Change});
    fighter->UpdateLevel(2);
    // The order matters here: the rise in level is announced before the new power and the general
    // change.
    EXPECT_EQ(heard.Take(), (std::vector{Fighter_Level_Up, Fighter_Power_Change, Change_FighterInfo}));
    // Setting the level he already has raises no event.
    fighter->UpdateLevel(2);
    EXPECT_TRUE(heard.Take().empty());
    // A falling level changes the power but isn't a level-up.
    fighter->UpdateLevel(1);
    EXPECT_EQ(heard.Take(), (std::vector{Fighter_Power_Change, Change_FighterInfo}));
}

TEST_F(HeroRecord, HeroPowerIncludesAttributesAndSkillLevels) {
    SkillMap skills;
    const auto learn = [&](SkillSlotType slot, int level, int typeId = 9) {
        skills.Set(slot, std::make_shared<SkillInfo>(typeId, slot, level));
    };
    EXPECT_EQ(Own(1, 7)->curPower(), 100);
    learn(SkillSlotType::SpecialSkill, 3);
    // Level 0 means not learned yet, so the special skill still counts.
    learn(SkillSlotType::UniqueSkill, 0);
    for (auto slot : {SkillSlotType::NormalSkill_1, SkillSlotType::NormalSkill_2, SkillSlotType::NormalSkill_3})
        learn(slot, 1);
    const auto fighter = Own(1, 7, 1, 1, {}, skills);
    // The two results fit 10 power for a level of the special or unique skill and 6 for a level of
    // a normal one: 100 + 3 x 10 + 3 x 6 = 148, and with the unique skill at 5, 100 + 5 x 10 + 3 x
    // 6 = 168.
    EXPECT_EQ(fighter->curPower(), 148);
    // Once the hero has learned his unique skill, its level counts for his power instead of the special skill's level.
    fighter->UpSkill(SkillSlotType::UniqueSkill, 9, 5);
    EXPECT_EQ(fighter->curPower(), 168);
    fighter->UpSkill(SkillSlotType::NormalSkill_1, 8, 50);  // ignored: the slot has another skill
    EXPECT_EQ(fighter->curPower(), 168);
    EXPECT_EQ(fighter->GetSkillLv(SkillSlotType::LordSkill), 0);
}

TEST_F(HeroRecord, EquipmentSlotStateFollowsHeroLevelAndBag) {
    const auto slot = Slot();
    // One level below the 5 that this equipment requires.
    const auto fighter = Own(1, 7, 4, 1, {{1, slot}});
    Heard heard({EquipSlotState_Change});
    // Also checks the number of events since the last call: one if the state changed, none if told
    // is false.
    const auto expect = [&](EquipSlotState state, EquipInBagState inBag, bool told = true) {
        EXPECT_EQ(slot->slotState, state);
        EXPECT_EQ(slot->inBagState, inBag);
        EXPECT_EQ(heard.Take().size(), told ? 1u : 0u);
    };
    UserInfo::UpdateBagInfo(501, 1);
    expect(EquipSlotState::NotReachLevel, EquipInBagState::EnoughEquip);
    fighter->UpdateLevel(5);
    expect(EquipSlotState::HaveGear, EquipInBagState::EnoughEquip);
    UserInfo::UpdateBagInfo(501, 0);
    expect(EquipSlotState::NoGear, EquipInBagState::NoEquipNoMat);
    UserInfo::UpdateBagInfo(300, 5);  // item 300 isn't a material of this equipment
    expect(EquipSlotState::NoGear, EquipInBagState::NoEquipNoMat, false);
    UserInfo::UpdateBagInfo(603, 6);
    expect(EquipSlotState::NoGear, EquipInBagState::NoEquipNoMat, false);  // 602 is missing
    // Completes the materials, so the equipment counts as available although the bag holds none of
    // it.
    UserInfo::UpdateBagInfo(602, 1);
    expect(EquipSlotState::HaveGear, EquipInBagState::NoEquipHaveMat);
    EXPECT_EQ(fighter->GetNotifyNum(), 1);
    EXPECT_FALSE(fighter->EquipFull());

    Heard worn({EquipSlotState_Change, Fighter_PutOn_Equip, Change_FighterInfo});
    slot->PutOn();
    EXPECT_EQ(worn.Take(), (std::vector{EquipSlotState_Change, Fighter_PutOn_Equip, Change_FighterInfo}));
    // A slot that is already full ignores the call, so neither the events nor the 44 health come
    // twice.
    slot->PutOn();
    EXPECT_TRUE(worn.Take().empty());
    EXPECT_EQ(Hp(*fighter), 2200 + 10 + 44);
    EXPECT_TRUE(fighter->EquipFull());
}

TEST_F(HeroRecord, SummonAndStarUpgradeNeedEnoughSoulStones) {
    const auto fighter = UserInfo::GetFighterDetail(1);
    // Summoning hero 1 takes 10 stones. With true, item 300 fills the gap, 9 + 1 = 10, but the
    // notification counts just his own stones.
    UserInfo::UpdateBagInfo(901, 9);
    UserInfo::UpdateBagInfo(300, 1);
    EXPECT_FALSE(fighter->IsEnoughStoneToSummon(false));
    EXPECT_TRUE(fighter->IsEnoughStoneToSummon(true));
    EXPECT_EQ(fighter->GetNotifyNum(), 0);
    UserInfo::UpdateBagInfo(901, 10);
    EXPECT_EQ(fighter->GetNotifyNum(), 1);

    Own(1, 7);
    // A hero the player owns can't be summoned again; from now on the stones serve for his stars.
    EXPECT_FALSE(fighter->IsEnoughStoneToSummon(true));
    EXPECT_TRUE(fighter->CanUpStar());
    // The next star needs 5 stones, and item 300 counts towards them: 3 + 1 is too few, 3 + 2 is
    // enough.
    UserInfo::UpdateBagInfo(901, 3);
    EXPECT_FALSE(fighter->CanUpStar());
    UserInfo::UpdateBagInfo(300, 2);
    EXPECT_TRUE(fighter->CanUpStar());
    // Five stars are the limit, so the stones no longer matter.
    fighter->UpStar(5);
    EXPECT_FALSE(fighter->CanUpStar());
}
