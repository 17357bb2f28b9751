// Mails of the mines: battle reports and yields.
#include "Records.h"
#include "replies/Mines.h"

namespace local_server {

static void WriteWords(Body& body, const std::vector<std::string>& words) {
    body.List(words, [&](const std::string& word) { body.Text(word); });
}

static const Reply reports(1304, [](Request& request, Body& body) {
    Mines(request.world);  // updates the mines first, which may create new reports
    body.List(request.role->Of<MineRecords>().reports, [&](const MineReport& report) {
        body.Int(report.id).Int(report.time).Short(report.typeId);
        WriteWords(body, {std::to_string(report.kind), report.attacker});
        WriteItemsIfAny(body, report.lost);
    });
});

static const Reply deleteReports(1305, [](Request& request, Body& body) {
    request.role->Of<MineRecords>().reports.clear();
    body.Short(0);
});

static const Reply yields(1306, [](Request& request, Body& body) {
    const auto& mines = Mines(request.world);  // updates the mines first, which may create new yields
    std::vector<Yield> waiting = request.role->Of<MineRecords>().yields;
    for (const auto& [id, mine] : mines) {
        if (mine.holder == request.role->id && mine.yield.hours > 0) waiting.push_back(mine.yield);
    }
    body.List(waiting, [&](const Yield& yield) {
        body.Int(yield.id).Int(yield.time).Short(YieldMail);
        WriteWords(body, {std::to_string(yield.kind), std::to_string(yield.hours)});
        WriteItemsIfAny(body, {GoodsOf(request.world, yield.kind, yield.hours)});
    });
});

}  // namespace local_server
