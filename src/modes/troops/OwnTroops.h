#pragma once
#include "modes/troops/FriendBattleZhenRong.h"

enum class ActionType;
enum class StandardStatus;
enum class StrategyTypes;

// The player's three troops for friend battles or the league. They are loaded once, and windows change them in place.
class OwnTroops : public Tracked {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;
    using OnStatus = Handler<StandardStatus>;

    OwnTroops(ActionType fetchAction, ActionType saveAction, StrategyTypes castPlanType)
        : m_fetchAction(fetchAction), m_saveAction(saveAction), m_castPlanType(castPlanType) {}

    ZhenRong battleZhenRong;  // null until loaded

    void GetZhenRong(Handler<const ZhenRong&> callback);
    // If the save is refused, the saved troops are loaded again before the next use.
    void SaveZhenRong(OnStatus callback);
    void GetZhenRongStrategy(Handler<> callBack);  // loads the cast plans, then calls back
    void SaveTroopStrategy(int troopIndex, const FriendBattleZhenRong::Strategy& strategy, OnStatus callback);

    // Store the data of a reply.
    void ApplyZhenRong(ZhenRong troops);
    void ApplySaveStatus(StandardStatus status);

private:
    ActionType m_fetchAction, m_saveAction;
    StrategyTypes m_castPlanType;   // tells the server which battles the cast plans are for
    bool m_wasSaveRefused = false;  // the last save was refused, so the server has other troops
};
