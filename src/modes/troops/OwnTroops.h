#pragma once
#include "modes/troops/FriendBattleZhenRong.h"

enum class ActionType;
enum class StandardStatus;
enum class StrategyTypes;

// The player's own three troops, as the server keeps them for battles among friends and for the league. They are
// fetched once, and their windows change them in place.
class OwnTroops : public Tracked {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;
    using OnStatus = Handler<StandardStatus>;

    OwnTroops(ActionType fetch, ActionType save, StrategyTypes plans) : m_fetch(fetch), m_save(save), m_plans(plans) {}

    ZhenRong battleZhenRong;  // null until they were fetched

    void GetZhenRong(Handler<const ZhenRong&> callback);
    void SaveZhenRong(OnStatus callback);          // refused ones give way to the saved ones before they are used again
    void GetZhenRongStrategy(Handler<> callBack);  // once they are there
    void SaveTroopStrategy(int troopIndex, const FriendBattleZhenRong::Strategy& strategy, OnStatus callback);

    // What the server answers.
    void TakeZhenRong(ZhenRong troops);
    void TakeSaved(StandardStatus status);

private:
    ActionType m_fetch, m_save;
    StrategyTypes m_plans;
    bool m_isRefused = false;  // the server has other troops than these
};
