#pragma once
#include <map>

#include "player/lineup/ZhenRongView.h"

class MineInfo;
enum class StandardStatus;

// The garrison of one of the player's mines. Heroes who defend another one can be called away from there; the server
// learns of it when the lineup is saved.
class MineDefenceZhenrongView : public ZhenRongView {
public:
    using ZhenRongView::Show;
    void Show(const std::shared_ptr<MineInfo>& mine, Handler<> onConfirm, Handler<> onClose);
    void Hide() override;

protected:
    void ProcessZhenRongInfo(const Lineup& lineup) override;
    void OnChooseFighter(const Slot& slot) override;
    void OnFighterXiaZhen(const std::shared_ptr<FighterInfo>& fighter) override;
    void MarkInBox(FighterZhenrongSlot& row, const FighterSlotInfo& slot) override;

private:
    bool IsInOtherMine(int fighterId) const;
    void CallAway(int fighterId);
    void SaveStrategy(const Strategy& plan, const Handler<>& then);

    std::map<int, int> inMineFighterMap;  // the mine that a hero defends
    std::shared_ptr<MineInfo> curChooseMine;
};
