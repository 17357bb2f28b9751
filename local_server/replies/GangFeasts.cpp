// Requests 1726 to 1728: feasts of a gang.
#include <algorithm>
#include <array>
#include <ranges>

#include "Lords.h"
#include "replies/Gangs.h"
#include "replies/Mails.h"
#include "replies/Stamina.h"

namespace local_server {

namespace {

// Lets gang members hold stamina and gold feasts, which reward host and guests. A feast is open as
// long as it is in the gang's parties: the requests don't check its end but rely on
// SimulateFeasts, which pays for NPC guests, removes feasts that are over and opens new ones for
// NPC hosts. Request 1727 takes diamonds, adds a feast and rewards its host at once; 1728 rewards
// the guest and, through RewardHost, the host. Lengths and amounts come from GangPartyConfig,
// where continueTime is in hours: 0.5 gives 1800 seconds.
int FeastSeconds(const World& world, const Party& party) {
    const Row& row = world.tables.Find("GangPartyConfig", "type", party.kind);
    return static_cast<int>(row.Float("continueTime") * 3600);
}

// Gives the host the reward for the guests at his feast: stamina at once, gold as the attachment of a mail. The mail
// tells him in both cases. Until he reads it, later guests are added to it.
void RewardHost(World& world, Party& party, int guests) {
    Role* host = FindPlayer(world, party.hostId);
    // NPC hosts get nothing. SimulateFeasts passes 0 or less when no new guest has come.
    if (!host || guests <= 0) return;
    const bool isStaminaFeast = party.kind == Party::Stamina;
    const int rewardPerGuest = world.tables.Find("GangPartyConfig", "type", party.kind).Int("returnCount");
    std::vector<Mail>& mails = host->Of<Mails>().mails;
    auto mail = std::ranges::find(mails, party.rewardMailId, &Mail::id);
    if (mail == mails.end() || mail->isRead) {
        SendGangMail(world, host->id, "");
        // The new mail is expected at the end of the list. The iterator must be taken again
        // because the list may have been reallocated.
        mail = std::prev(mails.end());
        // The gold of the guests is added to this entry below, so it has to exist first.
        if (!isStaminaFeast) mail->attachments = {{Gold, 0}};
        party.rewardMailId = mail->id;
        party.rewardMailGuestCount = 0;
    }
    party.rewardMailGuestCount += guests;
    const std::string guestCount = std::to_string(party.rewardMailGuestCount);
    if (isStaminaFeast) {
        // Pays for the new guests, while the text names all guests of this mail: with 10 points
        // per guest, three earlier guests and two new ones, the host gains 20 and reads of 5
        // guests and 50 points. The request is built for the host because he needn't be the player
        // who is asking.
        GainStamina({.world = world, .parameters = {}, .address = {}, .role = host}, guests * rewardPerGuest);
        mail->words = {guestCount + "位兄弟赴了主公的体力盛宴，为主公添了" +
                       std::to_string(party.rewardMailGuestCount * rewardPerGuest) + "点体力。"};
    } else {
        mail->words = {guestCount + "位兄弟赴了主公的金币盛宴，谢礼随信附上。"};
        mail->attachments.front().second += guests * rewardPerGuest * host->level;
    }
}

// Gives the reward of a feast. The amount is in this column of the feast table; gold is multiplied by the lord's level.
void GiveFeastReward(const Request& request, Body& body, Party::Kind kind, const char* rewardColumn) {
    const int count = request.world.tables.Find("GangPartyConfig", "type", kind).Int(rewardColumn);
    if (kind == Party::Stamina) {
        GainStamina(request, count);
        body.Int(count).Int(CurrentStamina(request));
    } else {
        const ItemChange gold = request.role->GainItem(Gold, count * request.role->level);
        body.Int(gold.difference).Int(gold.count);
    }
}

}  // namespace

// NPC lords join a player's feast one after the other until it ends, and the host gets his reward for each.
void SimulateFeasts(World& world, Gang& gang) {
    constexpr int SecondsPerGuest = 300;
    const auto isNpcMember = [&](const Member& member) { return !IsPlayer(world, member.lordId); };
    const auto npcMemberCount = std::ranges::count_if(gang.members, isNpcMember);
    for (Party& party : gang.parties) {
        if (!IsPlayer(world, party.hostId)) continue;
        const int64_t elapsedSeconds = std::min<int64_t>(world.Now() - party.startTime, FeastSeconds(world, party));
        // After 1000 seconds, 1000 / 300 gives 3 guests, or fewer if the gang has fewer NPC
        // members. If one of them was paid for earlier, RewardHost gets 2.
        const int guestCount = static_cast<int>(std::min<int64_t>(elapsedSeconds / SecondsPerGuest, npcMemberCount));
        RewardHost(world, party, guestCount - party.npcGuestCount);
        // The count mustn't fall when NPC members leave the gang, or the same guests would be paid
        // for twice once others join.
        party.npcGuestCount = std::max(party.npcGuestCount, guestCount);
    }
    // Comes after the loop, so a feast that has ended since the last call still pays for its last
    // guests.
    std::erase_if(gang.parties,
                  [&](const Party& party) { return party.startTime + FeastSeconds(world, party) < world.Now(); });
    // If no feast is open and the gang's leader or a deputy is an NPC lord, an NPC member opens one. The members take
    // turns, and the kind changes daily.
    const bool hasNpcLeader = std::ranges::any_of(
        gang.members, [&](const Member& member) { return member.position != Member::Common && isNpcMember(member); });
    if (!hasNpcLeader || !gang.parties.empty()) return;
    auto npcMembers = gang.members | std::views::filter(isNpcMember);
    // An NPC leader or deputy exists here, so the filtered list isn't empty and the result can be
    // dereferenced. The member whose last feast is longest ago has the smallest time and is next.
    const auto host = std::ranges::min_element(npcMembers, {}, &Member::lastFeastTime);
    host->lastFeastTime = world.Now();
    gang.parties.push_back({.id = world.NewId(),
                            .kind = (gang.id + world.Today()) % 2 ? Party::Stamina : Party::Gold,
                            .hostId = host->lordId,
                            .startTime = world.Now() - 1800});
}

static const Reply feastList(1726, [](Request& request, Body& body) {
    enum { Done = 0, LeftGangToday = 1, DataError = 2 };
    const GangMembership membership = FindMembership(request);
    const int result = !membership ? DataError : request.Daily<DailyGangData>().hasLeftGang ? LeftGangToday : Done;
    body.Int(result);
    if (result != Done) return;
    body.List(std::array{Party::Stamina, Party::Gold}, [&](Party::Kind kind) {
        // There is one feast of a kind at most: openFeast refuses a second one, and an NPC lord
        // opens his only if the gang has none at all. For a kind without a feast just 0 and the
        // kind are written.
        const auto party = std::ranges::find(membership.gang->parties, kind, &Party::kind);
        const bool isOpen = party != membership.gang->parties.end();
        body.Int(isOpen);
        if (isOpen) {
            body.Int(party->hostId).Int(request.world.Now() - party->startTime);
            body.Text(GetOrCreateLord(request.world, party->hostId).nickname).Int(party->id);
        }
        body.Int(kind);
    });
});

static const Reply openFeast(1727, [](Request& request, Body& body) {
    enum { Done = 0, AlreadyOpen = 1, AlreadyHosted = 2, LeftGangToday = 3, TooFewDiamonds = 4, DataError = 5 };
    const GangMembership membership = FindMembership(request);
    const Row& feast = request.world.tables.Find("GangPartyConfig", "type", request.Int("type"));
    const auto kind = static_cast<Party::Kind>(request.Int("type"));
    DailyGangData& today = request.Daily<DailyGangData>();
    const auto result = [&] {
        // A type that isn't in the table gives a row without cells, so the cast value in kind is
        // not used for it.
        if (!membership || feast.cells.empty()) return DataError;
        if (today.hasLeftGang) return LeftGangToday;
        if (std::ranges::count(membership.gang->parties, kind, &Party::kind)) return AlreadyOpen;
        if (today.hasHostedFeast) return AlreadyHosted;
        return request.role->ItemCount(Diamond) < feast.Int("diamondCost") ? TooFewDiamonds : Done;
    }();
    body.Int(result);
    if (result != Done) return;
    const ItemChange paid = request.role->PayItem(Diamond, feast.Int("diamondCost"));
    today.hasHostedFeast = true;
    membership.gang->parties.push_back(
        {.id = request.world.NewId(), .kind = kind, .hostId = request.role->id, .startTime = request.world.Now()});
    body.Int(feast.Int("diamondCost")).Int(paid.count);
    GiveFeastReward(request, body, kind, "openGainCount");
});

static const Reply joinFeast(1728, [](Request& request, Body& body) {
    enum { Done = 0, FeastOver = 1, AlreadyJoined = 2, LeftGangToday = 3, OwnFeast = 4, DataError = 5 };
    const GangMembership membership = FindMembership(request);
    DailyGangData& today = request.Daily<DailyGangData>();
    // Stands in for the feasts of a role without a gang, so that the search below has a list to
    // work on.
    std::vector<Party> noParties;
    std::vector<Party>& parties = membership ? membership.gang->parties : noParties;
    const auto party = std::ranges::find(parties, request.Int("partyId"), &Party::id);
    const auto result = [&] {
        if (!membership) return DataError;
        if (party == parties.end()) return FeastOver;
        if (today.hasLeftGang) return LeftGangToday;
        if (party->hostId == request.role->id) return OwnFeast;
        const int times = request.world.tables.Find("GangPartyConfig", "type", party->kind).Int("times");
        // The limit applies to a kind of feast and a day, not to a single feast: with times 1, a
        // second gold feast on the same day is refused too.
        return today.joinedFeastsByType[party->kind] < times ? Done : AlreadyJoined;
    }();
    body.Int(result);
    if (result != Done) return;
    ++today.joinedFeastsByType[party->kind];
    RewardHost(request.world, *party, 1);
    GiveFeastReward(request, body, party->kind, "joinGainCount");
});

}  // namespace local_server
