#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"
#include "player/ZhenFaSlotInfo.h"

class FighterInfo;

// The formation: heroes in its slots strengthen the lineup instead of fighting. Also finds the bonds (bonuses for using
// certain heroes together) between the heroes of both.
class ZhenFaManager : public Tracked {
public:
    using FighterList = std::vector<std::shared_ptr<FighterInfo>>;
    using IdSet = OrderedMap<int, int>;  // an ordered set; key and value are the same id

    int CurLv = 0;
    int CurExp = 0;
    OrderedMap<int, ZhenFaSlotInfo> CurZhenFa;  // the unlocked slots, by index

    void UpdateAllInfo(Handler<> onUpdateEnd);
    void ChangeSlotFighter(Handler<const ZhenFaSlotInfo&> onResult, int slotIndex, bool empty, int fighterId);
    void RefreshSlot(Handler<const ZhenFaSlotInfo&> onResult, int slotIndex);
    void UpZhenFaExp(Handler<bool /*level up*/> onResult, int upCnt);

    void UpdateSlotInfo(const ZhenFaSlotInfo& info) { CurZhenFa.Set(info.Index, info); }
    const ZhenFaSlotInfo* FindFighterInSlot(int fighterId) const;
    bool IsFighterInZhenFa(int fighterId) const { return FindFighterInSlot(fighterId) != nullptr; }
    bool IsFighterTypeInZhenFa(int fighterTypeId) const;

    // Steps to find the active bonds (bonuses for using certain heroes together): the hero types in a lineup and in the
    // formation, the bonds that contain any of them, and of these bonds those without a missing hero.
    IdSet GetAllInZhenFighterTypes(const FighterList& lineup) const;
    IdSet GetShangZhenJiBan(const IdSet& fighterTypes) const;
    bool IsAllFighterOnZhen(const std::vector<int>& required, const IdSet& fighterTypes) const;
    std::vector<int> GetAllActiveJiBan(const IdSet& fighterTypes, const IdSet& jiBan) const;
};
