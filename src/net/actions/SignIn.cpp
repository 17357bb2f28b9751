// The monthly sign-in: 1630 to 1632.
#include "city/signin/SighInManager.h"
#include "net/GameAction.h"
#include "player/UserInfo.h"

class SighInAction : public GameAction {
protected:
    void Awards() {
        ReadInt("awardNum");
        ReadList("awardList", [&] {
            ReadInt("typeId");
            ReadInt("changeNum");
            ReadInt("curNum");
        });
    }
};

class Action1630 : public GameAction {
    void DecodePackage() override {
        if (ReadInt("status") != 0) return;
        ReadByteFlag("isTodaySighed");
        ReadInt("monthSighTotal");
        ReadInt("nextGiftBagIndex");
    }
    void Apply() override { UserInfo::sighinMgr->TakeDetail(*actionResult); }
};
static const Registered<Action1630> action1630(ActionType::SignInInfo);

class Action1631 : public SighInAction {  // signs in for today
    void DecodePackage() override {
        if (ReadInt("status") != 0) return;
        ReadInt("monthSighTotal");
        Awards();
    }
    void Apply() override { UserInfo::sighinMgr->TakeSighIn(*actionResult); }
};
static const Registered<Action1631> action1631(ActionType::SighInToday, Deed);

class Action1632 : public SighInAction {  // the gift for so many days
    void DecodePackage() override {
        if (ReadInt("status") != 0) return;
        ReadInt("nextGiftBagIndex");
        Awards();
    }
    void Apply() override { UserInfo::sighinMgr->TakeGiftBag(*actionResult); }
};
static const Registered<Action1632> action1632(ActionType::SighInGiftBag, Deed);
