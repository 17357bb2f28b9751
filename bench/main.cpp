#include <benchmark/benchmark.h>

#include <string>

int ReachLogin(const std::string& server, const std::string& writable);

int main(int count, char** arguments) {
    if (count == 4 && arguments[1] == std::string("start")) return ReachLogin(arguments[2], arguments[3]);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
