#include <benchmark/benchmark.h>

#include <cstring>

#include "instruct_net/Records.h"
#include "net/records/NetChangeItemInfo.h"

// Lists of items are the longest lists in the server's replies. Reading them field by field may take a few times as
// long as a hand-written loop, but must only take a small part of a frame.

constexpr int ItemCount = 3000;

static std::string EncodeItemList() {
    std::vector<NetChangeItemInfo> items(ItemCount, {331, 1, 5});
    PacketBody body;
    body(items);
    return body.Take();
}

static void DecodeItemsWithPacketBody(benchmark::State& state) {
    const std::string bytes = EncodeItemList();
    std::vector<NetChangeItemInfo> items;
    for (auto _ : state) {
        PacketBody body(bytes);
        body(items);
        benchmark::DoNotOptimize(items.data());
    }
}
BENCHMARK(DecodeItemsWithPacketBody)->Unit(benchmark::kMicrosecond);

static void DecodeItemsWithMemcpy(benchmark::State& state) {
    const std::string bytes = EncodeItemList();
    std::vector<NetChangeItemInfo> items;
    for (auto _ : state) {
        items.clear();
        const char* cursor = bytes.data() + 2;
        for (int i = 0; i < ItemCount; ++i, cursor += 10) {
            int16_t typeId = 0;
            NetChangeItemInfo& item = items.emplace_back();
            std::memcpy(&typeId, cursor, 2);
            std::memcpy(&item.changeNum, cursor + 2, 4);
            std::memcpy(&item.curNum, cursor + 6, 4);
            item.typeId = typeId;
        }
        benchmark::DoNotOptimize(items.data());
    }
}
BENCHMARK(DecodeItemsWithMemcpy)->Unit(benchmark::kMicrosecond);
