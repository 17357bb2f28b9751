// Messages 1630 to 1632: the monthly sign-in.
#include "city/signin/SighInManager.h"
#include "net/GameAction.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"

// Base for sign-in messages. If the server refuses the request, the reply has only the status code.
class SighInAction : public GameAction {
protected:
    // Must be called before any other read, since the status comes first: 0 becomes Success and
    // any other value Failed. The status is also kept for Apply, which passes it to the manager.
    bool ReadSuccess() {
        status = ReadInt("status") == 0 ? StandardStatus::Success : StandardStatus::Failed;
        return status == StandardStatus::Success;
    }
    void ReadAwards() {
        const int count = ReadInt("awardNum");
        ReadList("awardList", [&] {
            // The braces matter: they guarantee that the three reads run from left to right, which
            // the arguments of an ordinary function call don't.
            const NetChangeItemInfo award{ReadInt("typeId"), ReadInt("changeNum"), ReadInt("curNum")};
            // Keeps at most "awardNum" awards but still reads each record, so that the reader ends
            // up behind the list. With a count of 2 and 3 records, the third is read and dropped.
            if (static_cast<int>(awards.size()) < count) awards.push_back(award);
        });
    }
    StandardStatus status{};
    // These stay 0 if the request is refused, so they mean something only together with a status
    // of Success.
    int monthSighTotal = 0, nextGiftBagIndex = 0;
    std::vector<NetChangeItemInfo> awards;
};

class Action1630 : public SighInAction {
    void DecodePackage() override {
        if (!ReadSuccess()) return;
        isTodaySighed = ReadByteFlag("isTodaySighed");
        monthSighTotal = ReadInt("monthSighTotal");
        nextGiftBagIndex = ReadInt("nextGiftBagIndex");
    }
    void Apply() override {
        UserInfo::sighinMgr->ApplySignInInfo(status, isTodaySighed, monthSighTotal, nextGiftBagIndex);
    }
    bool isTodaySighed = false;
};
static const Registered<Action1630> signInInfo(ActionType::SignInInfo);

class Action1631 : public SighInAction {  // signs in for today
    // The new total comes before the awards; in 1632 the next gift's index takes its place.
    void DecodePackage() override {
        if (!ReadSuccess()) return;
        monthSighTotal = ReadInt("monthSighTotal");
        ReadAwards();
    }
    void Apply() override { UserInfo::sighinMgr->ApplySighIn(status, monthSighTotal, awards); }
};
static const Registered<Action1631> sighInToday(ActionType::SighInToday, Command);

class Action1632 : public SighInAction {  // claims the gift for a number of sign-ins
    void DecodePackage() override {
        if (!ReadSuccess()) return;
        nextGiftBagIndex = ReadInt("nextGiftBagIndex");
        ReadAwards();
    }
    void Apply() override { UserInfo::sighinMgr->ApplyGiftBag(status, nextGiftBagIndex, awards); }
};
static const Registered<Action1632> sighInGiftBag(ActionType::SighInGiftBag, Command);
