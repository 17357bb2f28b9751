#include <benchmark/benchmark.h>

#include <string>

#include "platform/base/Log.h"

int RunUntilLogin(const std::string& server, const std::string& writableFolder);
void SetBattleSpeed(int speed);  // 1 to 4
int FightBattles(int firstBattleId, int lastBattleId);

int main(int count, char** arguments) {
    Log::SetPrintsToTerminal(false);
    if (count == 4 && arguments[1] == std::string("start")) return RunUntilLogin(arguments[2], arguments[3]);
    if ((count == 4 || count == 5) && arguments[1] == std::string("battles")) {
        if (count == 5) SetBattleSpeed(std::stoi(arguments[4]));
        return FightBattles(std::stoi(arguments[2]), std::stoi(arguments[3]));
    }
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
