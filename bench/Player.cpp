#include <benchmark/benchmark.h>

#include "ShippedAssets.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/items/FighterEquipConfig.h"
#include "config/items/SuitConfig.h"
#include "platform/services/Files.h"
#include "player/EquipSlotInfo.h"
#include "player/FighterInfo.h"
#include "player/UserInfo.h"

// The worst case for changes of the player's state: a player with every hero and a full bag. Each change of the bag
// reaches all equipment slots, and a reply can contain hundreds of changes. Receiving all heroes or a full bag must
// only take a small part of a frame.

static void LoadTables() {
    Files::SetFolders(ShippedAssets(), ".");
    ConfigManager::InitAllData({}, false);
}

static void AddAllHeroes() {
    UserInfo::Make();
    UserInfo::Init();
    int id = 0;
    for (const auto& [typeId, fighter] : UserInfo::allFighterMap) {
        EquipSlotMap slots;
        if (const auto* suit = ConfigManager::suitData.GetConfigByID(fighter->configInfo->stage_SuitList[4])) {
            int position = 0;
            for (const int equipTypeId :
                 {suit->equip1Id, suit->equip2Id, suit->equip3Id, suit->equip4Id, suit->equip5Id, suit->equip6Id}) {
                ++position;
                slots.Add(position, std::make_shared<EquipSlotInfo>(equipTypeId, 0, fighter, false, position));
            }
        }
        fighter->SetInfo(++id, 60, 3, 5, 0, std::move(slots), {});
        UserInfo::AddEnableFighter(fighter);
    }
}

static void ReceiveAllHeroes(benchmark::State& state) {
    LoadTables();
    for (auto _ : state) AddAllHeroes();
    UserInfo::OnLogOut();
}
BENCHMARK(ReceiveAllHeroes)->Unit(benchmark::kMillisecond);

static void ReceiveFullBag(benchmark::State& state) {
    LoadTables();
    AddAllHeroes();
    int count = 0;
    for (auto _ : state) {
        ++count;
        for (const auto& [typeId, config] : ConfigManager::fighterEquipData.ConfigMap()) {
            UserInfo::UpdateBagInfo(typeId, count % 2);
        }
    }
    UserInfo::OnLogOut();
}
BENCHMARK(ReceiveFullBag)->Unit(benchmark::kMillisecond);
