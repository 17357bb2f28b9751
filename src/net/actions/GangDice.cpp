// Messages 1722 to 1725: the game of dice in a gang.
#include "config/items/ItemConfig.h"
#include "net/GameAction.h"
#include "net/PlayerTexts.h"
#include "player/UserInfo.h"
#include "social/gang/GangManager.h"

// Runs a turn of the gang's dice game: fetching its state, throwing, throwing again for diamonds,
// and collecting the rewards. Each reply starts with a result that decides whether anything else
// follows. The state goes to the gang manager as one model, while the paid throw and the final
// rewards change the player's items directly. Rewards are listed in several replies, but they are
// credited just by the last step.
static GangAward DecodeAward(NetReader& reader) {
    GangAward award;
    award.itemId = reader.getInt();
    award.count = reader.getInt();
    return award;
}

class Action1722 : public GameAction {  // gets the state of the dice game, with the dice of an unfinished turn
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        // Must be set first, because HasDiceInfo and the test for Throwing below both depend on
        // it. A result without dice information still reaches the manager, with the other fields
        // at their initial values.
        dice.result = ReadIntAs<GangDiceInfoState>("result");
        if (!dice.HasDiceInfo()) return;
        dice.isHasToayBest = reader->getByte() != 0;
        dice.todayBestNickName = PlayerTexts::ReadName(*reader);
        dice.todayBestCount = reader->getInt();
        dice.diceTimes = reader->getInt();
        dice.changeThrowTimes = reader->getInt();
        dice.gangLv = reader->getInt();
        // The dice and rewards exist just during an unfinished turn, so in other states the reply
        // ends with the gang's level.
        if (dice.result != GangDiceInfoState::Throwing) return;
        dice.diceNumbersText = reader->readString();
        // Keeps the dice both as the received text and as numbers parsed from it, so the text must
        // be read first.
        dice.nums = GangManager::GetNumArr(dice.diceNumbersText);
        dice.awardList = reader->RecordList(DecodeAward);
    }
    void Apply() override { UserInfo::gangManger->OnGangDiceInfoResp(dice); }
    GangDiceInfoModel dice;
};
static const Registered<Action1722> gangDiceInfo(ActionType::GangDiceInfo);

class Action1723 : public GameAction {
    void SendParameter() override { SendInt("gangId"); }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadText("nums");
        reader->RecordList(DecodeAward);  // skips the rewards: the next request for the dice returns them as well
    }
};
static const Registered<Action1723> gangStartDice(ActionType::GangStartDice, Command);

class Action1724 : public GameAction {  // repeats the throw for all dice that don't show a six
    void SendParameter() override {
        SendInt("gangId");
        SendText("unSixNums");
    }
    void DecodePackage() override {
        if (ReadInt("result") != 0) return;
        ReadText("newNums");
        ReadText("allNums");
        ReadInt("diamondCost");
        // Read but not kept: these rewards aren't credited now, since Action1725 does that when
        // the turn ends.
        reader->RecordList(DecodeAward);
    }
    void Apply() override {
        // After a failure the reply has no diamondCost, so it must not be looked up, and nothing
        // is charged.
        if (actionResult->Int("result") != 0) return;
        // ChangeItemNum takes a difference, so the cost is negated: 20 gives -20. A negative cost
        // counts as 0 and can't add diamonds.
        UserInfo::ChangeItemNum(static_cast<int>(CurrencyType::Diamond),
                                -std::max(0, actionResult->Int("diamondCost")));
    }
};
static const Registered<Action1724> gangDiceChangeThrow(ActionType::GangDiceChangeThrow, Command);

class Action1725 : public GameAction {
    void SendParameter() override {
        SendInt("gangId");
        SendText("allNums");
    }
    void DecodePackage() override {
        // After a failure awards stays empty, so the loop in Apply does nothing and needs no check
        // of the result.
        if (ReadInt("result") == 0) awards = reader->RecordList(DecodeAward);
    }
    void Apply() override {
        for (const GangAward& award : awards) {
            // Contribution is left out here; every other reward is added to the player's items as
            // a difference, not as a new total.
            if (award.itemId != GangAward::ContributionItemId) UserInfo::ChangeItemNum(award.itemId, award.count);
        }
    }
    std::vector<GangAward> awards;
};
static const Registered<Action1725> gangDiceComplete(ActionType::GangDiceComplete, Command);
