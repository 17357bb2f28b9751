#pragma once
#include <memory>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "platform/base/Tracked.h"
#include "player/ZhenFaSlotInfo.h"

class FighterInfo;

// The formation: heroes who strengthen the others instead of fighting, and the bonds between all of them.
class ZhenFaManager : public Tracked {
public:
    using FighterList = std::vector<std::shared_ptr<FighterInfo>>;
    using IdSet = OrderedMap<int, int>;  // each id under itself, in the order in which they were added

    int CurLv = 0;
    int CurExp = 0;
    OrderedMap<int, ZhenFaSlotInfo> CurZhenFa;  // the unlocked slots

    void UpdateAllInfo(Handler<> onUpdateEnd);
    void ChangeSlotFighter(Handler<const ZhenFaSlotInfo&> onResult, int slotIndex, bool empty, int fighterId);
    void RefreshSlot(Handler<const ZhenFaSlotInfo&> onResult, int slotIndex);
    void UpZhenFaExp(Handler<bool /*level up*/> onResult, int upCnt);

    void UpdateSlotInfo(const ZhenFaSlotInfo& info) { CurZhenFa.Set(info.Index, info); }
    const ZhenFaSlotInfo* FindFighterInSlot(int fighterId) const;
    bool IsFighterInZhenFa(int fighterId) const { return FindFighterInSlot(fighterId) != nullptr; }
    bool IsFighterTypeInZhenFa(int fighterTypeId) const;

    // The kinds of heroes in a lineup and in the formation; the bonds that any of them takes part in; and those of
    // these bonds whose heroes are all there.
    IdSet GetAllInZhenFighterTypes(const FighterList& lineup) const;
    IdSet GetShangZhenJiBan(const IdSet& fighterTypes) const;
    bool IsAllFighterOnZhen(const std::vector<int>& required, const IdSet& fighterTypes) const;
    std::vector<int> GetAllActiveJiBan(const IdSet& fighterTypes, const IdSet& jiBan) const;
};
