#include <benchmark/benchmark.h>

#include <cstring>

#include "instruct_net/Records.h"
#include "net/records/NetChangeItemInfo.h"

// Lists of items are the longest lists in the server's replies. Reading them field by field may take a few times as
// long as a hand-written loop, but must only take a small part of a frame.

constexpr int Items = 3000;

static std::string LongList() {
    std::vector<NetChangeItemInfo> items(Items, {331, 1, 5});
    PacketBody body;
    body(items);
    return body.Take();
}

static void ReadItemsByTheirFields(benchmark::State& state) {
    const std::string bytes = LongList();
    std::vector<NetChangeItemInfo> items;
    for (auto _ : state) {
        PacketBody body(bytes);
        body(items);
        benchmark::DoNotOptimize(items.data());
    }
}
BENCHMARK(ReadItemsByTheirFields)->Unit(benchmark::kMicrosecond);

static void ReadItemsByHand(benchmark::State& state) {
    const std::string bytes = LongList();
    std::vector<NetChangeItemInfo> items;
    for (auto _ : state) {
        items.clear();
        const char* at = bytes.data() + 2;
        for (int i = 0; i < Items; ++i, at += 10) {
            int16_t typeId = 0;
            NetChangeItemInfo& item = items.emplace_back();
            std::memcpy(&typeId, at, 2);
            std::memcpy(&item.changeNum, at + 2, 4);
            std::memcpy(&item.curNum, at + 6, 4);
            item.typeId = typeId;
        }
        benchmark::DoNotOptimize(items.data());
    }
}
BENCHMARK(ReadItemsByHand)->Unit(benchmark::kMicrosecond);
