/*
 * Answers the monthly sign-in requests: 1630 shows the state, 1631 signs in for today, and 1632
 * claims the next gift bag. They share one `SignIn` record per role, reached through
 * `CurrentSignIn`, which starts a new record when the month changes and first mails the gift bags
 * that were earned but not claimed. Gift bags are claimed in the order of their index, one per
 * request.
 */
#include "replies/SignIn.h"

#include <algorithm>

#include "replies/Mails.h"

namespace local_server {

namespace {

enum SignInResult { Done = 0, NotPossible = 1 };

const char* const DayTableName = "SignInItemConfig";
const char* const GiftBagTableName = "SignInGiftBagConfig";

bool HasSignedInToday(const Request& request) {
    return CurrentSignIn(request).lastSignInDay == request.world.Today();
}

// The number of the gift bag that can be claimed next; 0 if all were claimed.
int NextGiftBag(const Request& request) {
    // Indexes start at 1 and have no gaps, so the count of claimed bags also tells which one is
    // next: after 2 claims it is bag 3.
    int next = CurrentSignIn(request).claimedGiftBags + 1;
    return request.world.tables.Get(GiftBagTableName, "index").contains(next) ? next : 0;
}

void WriteAwards(Body& body, const std::vector<ItemChange>& awards) {
    body.Int(awards.size());
    body.List(awards, [&](const ItemChange& award) { body.Int(award.typeId).Int(award.difference).Int(award.count); });
}

// Mails the gift bags that the player has earned in a past month but not claimed.
void MailUnclaimedGiftBags(const Request& request, const SignIn& signIn) {
    std::map<int, int> awards;
    for (const auto& [index, row] : request.world.tables.Get(GiftBagTableName, "index")) {
        // Skips bags that were claimed already and those that need more sign-ins than the player
        // reached.
        if (index <= signIn.claimedGiftBags || row.Int("needSignCnt") > signIn.signInCount) continue;
        for (const auto& [item, count] : row.Pairs("awardList")) awards[item] += count;
    }
    if (awards.empty()) return;
    SendMail(request.world, *request.role,
             {.typeId = UnclaimedRewardMailType, .words = {"累计签到"}, .attachments = {awards.begin(), awards.end()}});
}

}  // namespace

SignIn& CurrentSignIn(const Request& request) {
    SignIn& signIn = request.role->Of<SignIn>();
    const int month = request.world.Month();
    if (signIn.month != month) {
        // Must come before the reset, which erases the counts that decide which bags are owed.
        MailUnclaimedGiftBags(request, signIn);
        signIn = {.month = month};
    }
    return signIn;
}

void WriteSignIn(const Request& request, Body& body) {
    body.Byte(HasSignedInToday(request)).Int(CurrentSignIn(request).signInCount).Int(NextGiftBag(request));
}

// Called only for its side effect: if the month has changed, the mail is sent.
static const DueMailSender unclaimedGiftBagMail([](const Request& request) { CurrentSignIn(request); });

static const Reply signInInfo(1630, [](Request& request, Body& body) {
    body.Int(Done);
    WriteSignIn(request, body);
});

static const Reply signIn(1631, [](Request& request, Body& body) {
    if (HasSignedInToday(request)) {
        body.Int(NotPossible);
        return;
    }
    SignIn& signIn = CurrentSignIn(request);
    ++signIn.signInCount;
    signIn.lastSignInDay = request.world.Today();
    std::vector<ItemChange> awards;
    // The row depends on the number of sign-ins, not on the date: a second sign-in on the 10th
    // brings the award of row 2.
    const Row& dayRow = request.world.tables.Find(DayTableName, "index", signIn.signInCount);
    if (int count = dayRow.Int("awardNum")) {
        int vipLevel = dayRow.Int("specialVipLv");
        // `std::max` keeps the normal award if the table has no multiplier. With 5 items and a
        // multiplier of 2, the player gets 10.
        if (vipLevel > 0 && request.role->vipLevel >= vipLevel) count *= std::max(1, dayRow.Int("specialAwardTimes"));
        awards.push_back(request.role->GainItem(dayRow.Int("awardItemId"), count));
    }
    body.Int(Done).Int(signIn.signInCount);
    WriteAwards(body, awards);
});

static const Reply claimGiftBag(1632, [](Request& request, Body& body) {
    int index = NextGiftBag(request);
    const Row& giftBagRow = request.world.tables.Find(GiftBagTableName, "index", index);
    SignIn& signIn = CurrentSignIn(request);
    // The index is 0 when all bags are claimed.
    if (index == 0 || signIn.signInCount < giftBagRow.Int("needSignCnt")) {
        body.Int(NotPossible);
        return;
    }
    ++signIn.claimedGiftBags;
    body.Int(Done).Int(NextGiftBag(request));
    WriteAwards(body, request.role->GainItems(giftBagRow.Pairs("awardList")));
});

}  // namespace local_server
