/*
 * Builds sprite names from ids, stages and enum values, by a fixed table or by a prefix followed
 * by the value. Nothing is checked against existing sprites here. The seal lookup in Seals.cpp
 * matches many of these names as text, so a changed spelling must be changed there too.
 */
#include "app/texts/IconData.h"

#include "config/fighters/FighterTraits.h"
#include "config/items/ItemConfig.h"
#include "config/modes/MineConfig.h"
#include "platform/base/Format.h"

namespace IconData {

std::string GetRareIcon(FighterRare rare) {
    switch (rare) {
        case FighterRare::S: return "S";
        case FighterRare::A: return "A";
        case FighterRare::B: return "B";
        case FighterRare::C: return "C";
    }
    // Reached by a value outside the four cases, which is then written as it is.
    return Format("{0}", rare);
}

std::string GetGuardItemName(int id) {
    return Format("{0}{1}", GuardItemName, id);
}
std::string GetActivityBg(int id) {
    return Format("Activity{0}", id);
}
std::string GetFriendFighterTroopIcon(int troopIndex) {
    return Format("troop{0}", troopIndex);
}
std::string GetFriendTroopBg(int troopIndex) {
    return Format("t{0}", troopIndex);
}

// The seals for 0, 1, 2 and 3 read x1, x2, x3 and x4. Level 2 has no case and shares the default
// with unlisted values.
std::string GetBattleSpeedBtnName(BattleSpeedLevel level) {
    switch (static_cast<int>(level)) {
        case 0: return "jiasu";
        case 1: return "speedFast";
        case 3: return "speedVeryFastx4";
        default: return "speedVeryFast";
    }
}

// The largest springs and diamond mines have no icon of their own and use the medium one.
std::string GetMineIcon(MineType type) {
    if (type == MineType::Exp_Big) type = MineType::Exp_Middle;
    if (type == MineType::Dimaond_Big) type = MineType::Dimaond_Middle;
    return Format("{0}{1}", MineIconPrefix, type);
}

std::string GetStageBorder(int stage) {
    return Format("{0}{1}", StageBorderPrefix, stage);
}
std::string GetDiffIcon(BattleDiffculty diff) {
    return Format("{0}{1}", DiffcultyPrefix, diff);
}
// The number must follow the prefix directly, because the seal lookup parses the rest: stageIcon3
// is stage 3, drawn as 绿+1.
std::string GetStageIcon(int stage) {
    return Format("{0}{1}", StageIconPrefix, stage);
}
std::string GetBeastIcon(int type) {
    return std::to_string(type);
}
std::string GetItemIcon(int typeId) {
    return std::to_string(typeId);
}
std::string GetCurrencyBigIcon(CurrencyType type) {
    switch (type) {
        case CurrencyType::Gold: return "jb";
        case CurrencyType::Diamond: return "sj";
        default: return std::to_string(static_cast<int>(type));
    }
}

// Gold and diamonds are the currencies whose name differs from their id, so award 1005 gives
// "1005" on either path.
std::string GetAwardIcon(int typeId) {
    return ItemConfig::IsCurrencyType(typeId) ? GetCurrencyBigIcon(static_cast<CurrencyType>(typeId))
                                              : GetItemIcon(typeId);
}

// The tag numbers don't follow the order of the cases: ROGUE has 4, and 3 is left for professions
// not listed.
std::string GetJobTag(FighterProfession type) {
    switch (type) {
        case FighterProfession::WARRIOR:
        case FighterProfession::KNIGHT: return "JobTag1";
        case FighterProfession::PRIEST:
        case FighterProfession::MAGIC: return "JobTag2";
        case FighterProfession::ROGUE: return "JobTag4";
        default: return "JobTag3";
    }
}

}  // namespace IconData
