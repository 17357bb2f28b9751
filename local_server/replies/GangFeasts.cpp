// Requests 1726 to 1728: feasts of a gang.
#include <algorithm>
#include <array>

#include "Lords.h"
#include "replies/Gangs.h"
#include "replies/Stamina.h"

namespace local_server {

namespace {

int Duration(const World& world, const Party& party) {
    const Row& row = world.tables.Find("GangPartyConfig", "type", party.kind);
    return static_cast<int>(row.Float("continueTime") * 3600);
}

// Gives the host the reward for the guests at his feast: stamina at once, gold by mail.
void ThankHost(World& world, const Party& party, int guests) {
    Role* host = PlayerOf(world, party.hostId);
    if (!host || guests <= 0) return;
    const int each = world.tables.Find("GangPartyConfig", "type", party.kind).Int("returnCount");
    if (party.kind == Party::Gold) {
        Tell(world, host->id, std::to_string(guests) + "位兄弟赴了主公的金币盛宴，谢礼随信附上。",
             {{Gold, guests * each * host->level}});
    } else {
        GainStamina({.world = world, .parameters = {}, .address = {}, .role = host}, guests * each);
    }
}

// Gives the reward of a feast. The amount is in this column of the feast table; gold is multiplied by the lord's level.
void GiveAtFeast(const Request& request, Body& body, Party::Kind kind, const char* column) {
    const int count = request.world.tables.Find("GangPartyConfig", "type", kind).Int(column);
    if (kind == Party::Stamina) {
        GainStamina(request, count);
        body.Int(count).Int(CountStamina(request));
    } else {
        const Change gold = request.role->Gain(Gold, count * request.role->level);
        body.Int(gold.changed).Int(gold.count);
    }
}

}  // namespace

// NPC lords join a player's feast one after the other until it ends, and the host gets his reward for each.
void HoldFeasts(World& world, Gang& gang) {
    constexpr int SecondsPerGuest = 300;
    const auto isOther = [&](const Member& one) { return !IsPlayed(world, one.lordId); };
    const auto others = std::ranges::count_if(gang.members, isOther);
    for (Party& party : gang.parties) {
        if (!IsPlayed(world, party.hostId)) continue;
        const int64_t lasted = std::min<int64_t>(world.Now() - party.begin, Duration(world, party));
        const int there = static_cast<int>(std::min<int64_t>(lasted / SecondsPerGuest, others));
        ThankHost(world, party, there - party.guests);
        party.guests = std::max(party.guests, there);
    }
    std::erase_if(gang.parties, [&](const Party& party) { return party.begin + Duration(world, party) < world.Now(); });
    // If no feast is open and the gang's leader or a deputy is an NPC lord, an NPC member opens one.
    const bool isLived = std::ranges::any_of(
        gang.members, [&](const Member& one) { return one.position != Member::Common && isOther(one); });
    if (!isLived || !gang.parties.empty()) return;
    const auto host = std::ranges::find_if(gang.members, isOther);
    gang.parties.push_back({.id = world.NewId(),
                            .kind = gang.id % 2 ? Party::Stamina : Party::Gold,
                            .hostId = host->lordId,
                            .begin = world.Now() - 1800});
}

static const Reply feasts(1726, [](Request& request, Body& body) {
    enum { Done = 0, LeftToday = 1, DataError = 2 };
    const Seat seat = SeatOf(request);
    const int answer = !seat ? DataError : request.Daily<GangDay>().left ? LeftToday : Done;
    body.Int(answer);
    if (answer != Done) return;
    body.List(std::array{Party::Stamina, Party::Gold}, [&](Party::Kind kind) {
        const auto party = std::ranges::find(seat.gang->parties, kind, &Party::kind);
        const bool isOpen = party != seat.gang->parties.end();
        body.Int(isOpen);
        if (isOpen) {
            body.Int(party->hostId).Int(request.world.Now() - party->begin);
            body.Text(LordOf(request.world, party->hostId).nickname).Int(party->id);
        }
        body.Int(kind);
    });
});

static const Reply openFeast(1727, [](Request& request, Body& body) {
    enum { Done = 0, Open = 1, Again = 2, LeftToday = 3, TooFewDiamonds = 4, DataError = 5 };
    const Seat seat = SeatOf(request);
    const Row& feast = request.world.tables.Find("GangPartyConfig", "type", request.Int("type"));
    const auto kind = static_cast<Party::Kind>(request.Int("type"));
    GangDay& today = request.Daily<GangDay>();
    const auto answer = [&] {
        if (!seat || feast.cells.empty()) return DataError;
        if (today.left) return LeftToday;
        if (std::ranges::count(seat.gang->parties, kind, &Party::kind)) return Open;
        if (today.hosted) return Again;
        return request.role->Count(Diamond) < feast.Int("diamondCost") ? TooFewDiamonds : Done;
    }();
    body.Int(answer);
    if (answer != Done) return;
    const Change paid = request.role->Pay(Diamond, feast.Int("diamondCost"));
    today.hosted = true;
    seat.gang->parties.push_back(
        {.id = request.world.NewId(), .kind = kind, .hostId = request.role->id, .begin = request.world.Now()});
    body.Int(feast.Int("diamondCost")).Int(paid.count);
    GiveAtFeast(request, body, kind, "openGainCount");
});

static const Reply joinFeast(1728, [](Request& request, Body& body) {
    enum { Done = 0, Over = 1, Again = 2, LeftToday = 3, Own = 4, DataError = 5 };
    const Seat seat = SeatOf(request);
    GangDay& today = request.Daily<GangDay>();
    std::vector<Party> none;
    std::vector<Party>& parties = seat ? seat.gang->parties : none;
    const auto party = std::ranges::find(parties, request.Int("partyId"), &Party::id);
    const auto answer = [&] {
        if (!seat) return DataError;
        if (party == parties.end()) return Over;
        if (today.left) return LeftToday;
        if (party->hostId == request.role->id) return Own;
        const int times = request.world.tables.Find("GangPartyConfig", "type", party->kind).Int("times");
        return today.feasts[party->kind] < times ? Done : Again;
    }();
    body.Int(answer);
    if (answer != Done) return;
    ++today.feasts[party->kind];
    ThankHost(request.world, *party, 1);
    GiveAtFeast(request, body, party->kind, "joinGainCount");
});

}  // namespace local_server
