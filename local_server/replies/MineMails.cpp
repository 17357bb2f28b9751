// Mails of the mines: battle reports and yields.
#include "Records.h"
#include "replies/Mines.h"

namespace local_server {

static void WriteTextArguments(Body& body, const std::vector<std::string>& textArguments) {
    body.List(textArguments, [&](const std::string& argument) { body.Text(argument); });
}

static const Reply mineReports(1304, [](Request& request, Body& body) {
    GetMines(request.world);  // updates the mines first, which may create new reports
    body.List(request.role->Of<MineRecords>().reports, [&](const MineReport& report) {
        body.Int(report.id).Int(report.time).Short(report.typeId);
        WriteTextArguments(body, {std::to_string(report.kind), report.attackerName});
        WriteOptionalItems(body, report.lostItems);
    });
});

// Clears all reports at once and leaves the yields alone.
static const Reply deleteReports(1305, [](Request& request, Body& body) {
    request.role->Of<MineRecords>().reports.clear();
    body.Short(0);
});

// Shows as mails both the yields kept from former mines and those still growing in the player's
// own mines.
static const Reply mineYields(1306, [](Request& request, Body& body) {
    const auto& mines = GetMines(request.world);  // updates the mines first, which may create new yields
    // A copy, so that the yields of current mines added below aren't saved in the role's records.
    // It must be made after `GetMines`, which can append a yield when an ownership ends.
    std::vector<Yield> uncollectedYields = request.role->Of<MineRecords>().yields;
    for (const auto& [id, mine] : mines) {
        // A mine whose first hour hasn't passed has nothing to claim and gets no mail.
        if (mine.ownerId == request.role->id && mine.yield.hours > 0) uncollectedYields.push_back(mine.yield);
    }
    body.List(uncollectedYields, [&](const Yield& yield) {
        body.Int(yield.id).Int(yield.time).Short(YieldMailType);
        WriteTextArguments(body, {std::to_string(yield.kind), std::to_string(yield.hours)});
        // `CollectYield` uses the same `YieldItems`, so the mail shows what a claim would bring.
        WriteOptionalItems(body, {YieldItems(request.world, yield.kind, yield.hours)});
    });
});

}  // namespace local_server
