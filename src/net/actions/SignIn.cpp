// The monthly sign-in: 1630 to 1632.
#include "city/signin/SighInManager.h"
#include "net/GameAction.h"
#include "net/records/NetChangeItemInfo.h"
#include "player/UserInfo.h"

class SighInAction : public GameAction {
protected:
    StandardStatus Status() const {
        return actionResult->Int("status") == 0 ? StandardStatus::Success : StandardStatus::Failed;
    }
    void Awards() {
        const int count = ReadInt("awardNum");
        ReadList("awardList", [&] {
            const NetChangeItemInfo award{ReadInt("typeId"), ReadInt("changeNum"), ReadInt("curNum")};
            if (static_cast<int>(awards.size()) < count) awards.push_back(award);
        });
    }
    std::vector<NetChangeItemInfo> awards;
};

class Action1630 : public SighInAction {
    void DecodePackage() override {
        if (ReadInt("status") != 0) return;
        ReadByteFlag("isTodaySighed");
        ReadInt("monthSighTotal");
        ReadInt("nextGiftBagIndex");
    }
    void Apply() override {
        const ActionResult& result = *actionResult;
        UserInfo::sighinMgr->TakeDetail(Status(), result.Bool("isTodaySighed"), result.Int("monthSighTotal"),
                                        result.Int("nextGiftBagIndex"));
    }
};
static const Registered<Action1630> action1630(ActionType::SignInInfo);

class Action1631 : public SighInAction {  // signs in for today
    void DecodePackage() override {
        if (ReadInt("status") != 0) return;
        ReadInt("monthSighTotal");
        Awards();
    }
    void Apply() override { UserInfo::sighinMgr->TakeSighIn(Status(), actionResult->Int("monthSighTotal"), awards); }
};
static const Registered<Action1631> action1631(ActionType::SighInToday, Deed);

class Action1632 : public SighInAction {  // the gift for so many days
    void DecodePackage() override {
        if (ReadInt("status") != 0) return;
        ReadInt("nextGiftBagIndex");
        Awards();
    }
    void Apply() override { UserInfo::sighinMgr->TakeGiftBag(Status(), actionResult->Int("nextGiftBagIndex"), awards); }
};
static const Registered<Action1632> action1632(ActionType::SighInGiftBag, Deed);
