#include "replies/SignIn.h"

#include <algorithm>

namespace local_server {

namespace {

enum Result { Done = 0, NotPossible = 1 };

const char* const DayTable = "SignInItemConfig";
const char* const BagTable = "SignInGiftBagConfig";

bool SignedToday(const Request& request) {
    return CurrentSignIn(request).lastDay == request.world.Today();
}

// The number of the gift bag that can be claimed next; 0 if all were claimed.
int NextGiftBag(const Request& request) {
    int next = CurrentSignIn(request).giftBags + 1;
    return request.world.tables.Get(BagTable, "index").contains(next) ? next : 0;
}

void WriteAwards(Body& body, const std::vector<Change>& awards) {
    body.Int(awards.size());
    body.List(awards, [&](const Change& award) { body.Int(award.typeId).Int(award.changed).Int(award.count); });
}

}  // namespace

SignIn& CurrentSignIn(const Request& request) {
    SignIn& signIn = request.role->Of<SignIn>();
    int month = request.world.Month();
    if (signIn.month != month) signIn = {.month = month};
    return signIn;
}

void WriteSignIn(const Request& request, Body& body) {
    body.Byte(SignedToday(request)).Int(CurrentSignIn(request).days).Int(NextGiftBag(request));
}

static const Reply signInInfo(1630, [](Request& request, Body& body) {
    body.Int(Done);
    WriteSignIn(request, body);
});

static const Reply signIn(1631, [](Request& request, Body& body) {
    if (SignedToday(request)) {
        body.Int(NotPossible);
        return;
    }
    SignIn& signIn = CurrentSignIn(request);
    ++signIn.days;
    signIn.lastDay = request.world.Today();
    std::vector<Change> awards;
    const Row& day = request.world.tables.Find(DayTable, "index", signIn.days);
    if (int count = day.Int("awardNum")) {
        int vipLevel = day.Int("specialVipLv");
        if (vipLevel > 0 && request.role->vipLevel >= vipLevel) count *= std::max(1, day.Int("specialAwardTimes"));
        awards.push_back(request.role->Gain(day.Int("awardItemId"), count));
    }
    body.Int(Done).Int(signIn.days);
    WriteAwards(body, awards);
});

static const Reply giftBag(1632, [](Request& request, Body& body) {
    int index = NextGiftBag(request);
    const Row& bag = request.world.tables.Find(BagTable, "index", index);
    SignIn& signIn = CurrentSignIn(request);
    if (index == 0 || signIn.days < bag.Int("needSignCnt")) {
        body.Int(NotPossible);
        return;
    }
    ++signIn.giftBags;
    body.Int(Done).Int(NextGiftBag(request));
    WriteAwards(body, request.role->Gain(bag.Pairs("awardList")));
});

}  // namespace local_server
