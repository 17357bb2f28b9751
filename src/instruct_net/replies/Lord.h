#pragma once

#include <array>
#include <vector>

#include "instruct_net/BaseResponse.h"
#include "instruct_net/Records.h"
#include "platform/base/OrderedMap.h"

class LordEquipInfo;

// The lord's data, which two replies contain. His equipment always has four pieces.
struct NetLord {
    int lordId = 0, lordLV = 0, lordStage = 0, lordExp = 0;
    std::array<NetLordEquip, 4> equipment;

    OrderedMap<int, std::shared_ptr<LordEquipInfo>> EquipMap() const;  // the lord's equipment by slot
};
void Fields(PacketBody& body, NetLord& lord);

// A beast in the lord's data. The client doesn't use it.
struct NetBeast {
    int typeId = 0, level = 0, lucky = 0;
};
void Fields(PacketBody& body, NetBeast& beast);

struct Rp_LordInfo : PacketResponse {
    NetLord lord;
    void Fields(PacketBody& body) override;
};

struct Rp_LordUpEquipLv : StatusResponse<> {
    NetLordEquip equip;
    int costGold = 0, curGold = 0;
    void Fields(PacketBody& body) override { body(equip, costGold, curGold); }
};

struct Rp_LordUpEquipStage : StatusResponse<> {
    NetLordEquip equip;
    std::vector<NetItemInfo> updateItemList;
    bool isLordUpStage = false;
    int lordStage = 0;
    bool anyNewUnlockSkill = false;
    std::vector<int> newActiSkillList, newPassiveSkillList;

    void ResetOptionalFields() override;
    void Fields(PacketBody& body) override;
};

struct Rp_LordUpAllEquipLv : StatusResponse<> {
    OrderedMap<int, int> equipLvMap;  // levels of the lord's equipment by slot
    int costGold = 0, curGold = 0;
    void Fields(PacketBody& body) override;
};
