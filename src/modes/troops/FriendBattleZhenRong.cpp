/*
 * Keeps lineups and cast plans in two maps that use the same troop numbers, so a change of order
 * has to move the entries of both. Lineups are held by shared pointer: instances made by Clone can
 * differ in order, yet a hero added to or removed from a troop shows up in all of them.
 */
#include "modes/troops/FriendBattleZhenRong.h"

#include "app/EngineUtils.h"
#include "battle/BattleStrategy.h"
#include "net/records/NetZhenRongInfo.h"
#include "platform/base/Format.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenFaManager.h"
#include "player/ZhenRongInfo.h"

// Both limits are included: 1 and 3 are valid, 0 and 4 are not.
static bool IsValidTroopIndex(int index) {
    return index >= FriendBattleZhenRong::MinTroopIndex && index <= FriendBattleZhenRong::MaxTroopIndex;
}

void FriendBattleZhenRong::ChangeZhenRongInfo(int index, Troop troopInfo) {
    if (IsValidTroopIndex(index)) _zhenRongInfo.Set(index, std::move(troopInfo));
}

void FriendBattleZhenRong::ChangeFromNet(int troopIndex, const NetZhenRongInfo& netInfo) {
    if (!IsValidTroopIndex(troopIndex)) return;
    Troop& troop = _zhenRongInfo[troopIndex];
    // An existing troop is updated in place, so other holders of the pointer see the new data too.
    if (!troop) troop = std::make_shared<ZhenRongInfo>();
    troop->UpdateFromNet(netInfo);
}

FriendBattleZhenRong::Troop FriendBattleZhenRong::GetTroopZhenRong(int index) const {
    // A missing troop is logged as an error; callers that expect gaps can look in TroopMap()
    // instead.
    if (const Troop* troop = _zhenRongInfo.Find(index)) return *troop;
    EngineUtils::LogError(Format("null troopZhenRong index :{0}", index));
    return nullptr;
}

void FriendBattleZhenRong::ChangeStrategy(int troopIndex, Strategy strategy) {
    _strategyMap.Set(troopIndex, std::move(strategy));
}

FriendBattleZhenRong::Strategy FriendBattleZhenRong::GetStrategy(int troopIndex) const {
    const Strategy* strategy = _strategyMap.Find(troopIndex);
    return strategy ? *strategy : nullptr;
}

// Entries must not be null here, since each troop is used without a check.
void FriendBattleZhenRong::RefreshTroopHeroes() {
    for (const auto& [index, troop] : _zhenRongInfo) {
        troop->UpdateFromNet(troop->TranslateToNetInfo());
        std::erase_if(troop->shangzhenFighterList,
                      [](const auto& fighter) { return UserInfo::ZhenFaManager->IsFighterInZhenFa(fighter->id); });
    }
}

void FriendBattleZhenRong::ChangeTroopIndex(int sourse, int dest) {
    Troop* one = _zhenRongInfo.Find(sourse);
    Troop* other = _zhenRongInfo.Find(dest);
    // Both troops must exist, so a troop can't be moved to an empty place.
    if (!one || !other || one == other) return;
    std::swap(*one, *other);
    // The index operator adds an empty entry for a troop without a plan, so "no plan" moves as
    // well. If only troop 1 has a plan and it swaps with 3, then 3 holds the plan and 1 holds
    // null.
    std::swap(_strategyMap[sourse], _strategyMap[dest]);
}

std::shared_ptr<FriendBattleZhenRong> FriendBattleZhenRong::Clone() const {
    auto clone = std::make_shared<FriendBattleZhenRong>();
    clone->_zhenRongInfo = _zhenRongInfo;
    for (const auto& [index, strategy] : _strategyMap)
        clone->ChangeStrategy(index, strategy ? strategy->Clone() : nullptr);
    return clone;
}
