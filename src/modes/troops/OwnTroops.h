#pragma once
#include "modes/troops/FriendBattleZhenRong.h"

enum class ActionType;
enum class StandardStatus;
enum class StrategyTypes;

// The player's three troops for friend battles or the league. Windows change them in place.
class OwnTroops : public Tracked {
public:
    using ZhenRong = std::shared_ptr<FriendBattleZhenRong>;
    using OnStatus = Handler<StandardStatus>;

    OwnTroops(ActionType fetchAction, ActionType saveAction, StrategyTypes castPlanType)
        : m_fetchAction(fetchAction), m_saveAction(saveAction), m_castPlanType(castPlanType) {}

    ZhenRong battleZhenRong;  // null until loaded

    void GetZhenRong(Handler<const ZhenRong&> callback);
    void SaveZhenRong(OnStatus callback);
    void GetZhenRongStrategy(Handler<> callBack);  // loads the cast plans, then calls back
    void SaveTroopStrategy(int troopIndex, const FriendBattleZhenRong::Strategy& strategy, OnStatus callback);

    // Must be called when a hero has joined or left the formation. He is missing in the troops while he is there, so
    // they are loaded anew before the next use.
    void OnFormationChange() { m_isSaved = false; }

    // Store the data of a reply.
    void ApplyZhenRong(ZhenRong troops);
    void ApplySaveStatus(StandardStatus status);

private:
    ActionType m_fetchAction, m_saveAction;
    StrategyTypes m_castPlanType;  // tells the server which battles the cast plans are for
    // True if the player has saved these troops since the login and the last change of the formation. Otherwise the
    // server may have arranged them anew, with heroes that he has gained meanwhile, so they are loaded before each use.
    bool m_isSaved = false;
    bool m_isOutdated = false;  // true until the reply to the latest request for the troops arrives
};
