#pragma once
#include <map>

#include "player/lineup/ZhenRongView.h"

class MineInfo;
enum class StandardStatus;

// Edits the defence of one of the player's mines. Heroes of other mines can be moved here; the server is informed when
// the lineup is saved.
class MineDefenceZhenrongView : public ZhenRongView {
public:
    using ZhenRongView::Show;
    void Show(const std::shared_ptr<MineInfo>& mine, Handler<> onConfirm, Handler<> onClose);
    void Hide() override;
    // Handler for a refused save: loads the mine again, and closes the editor if another lord has taken the mine.
    Handler<> HideIfMineIsLost();

protected:
    void ProcessZhenRongInfo(const Lineup& lineup) override;
    void OnChooseFighter(const Slot& slot) override;
    void OnFighterXiaZhen(const std::shared_ptr<FighterInfo>& fighter) override;
    void AddHeroMarks(FighterZhenrongSlot& row, const FighterSlotInfo& slot) override;

private:
    bool IsInOtherMine(int fighterId) const;
    void RemoveFromOtherMine(int fighterId);
    void SaveStrategy(const Strategy& plan, const Handler<>& then);

    std::map<int, int> inMineFighterMap;  // mine id by hero id
    std::shared_ptr<MineInfo> curChooseMine;
};
