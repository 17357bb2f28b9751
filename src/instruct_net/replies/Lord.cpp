// Replies 2117 to 2120: the lord and his equipment.
#include "instruct_net/replies/Lord.h"

#include "config/ConfigManager.h"
#include "config/lords/LordEquipConfig.h"
#include "player/LordInfo.h"

// Defines the layout of the lord replies and turns the lord's equipment into objects for the game.
// EquipMap makes a new LordEquipInfo for each piece, with its config looked up by type id, and
// uses the slot as the key. The free Fields functions let a NetLord or NetBeast be passed to body
// like a plain value, so several replies can contain them.
OrderedMap<int, std::shared_ptr<LordEquipInfo>> NetLord::EquipMap() const {
    OrderedMap<int, std::shared_ptr<LordEquipInfo>> map;
    for (const NetLordEquip& piece : equipment) {
        const auto info = std::make_shared<LordEquipInfo>();
        info->config = ConfigManager::lordEquipData.GetConfigByID(piece.typeId);
        info->curLv = piece.level;
        info->positionIndex = piece.position;
        map.Add(piece.position, info);
    }
    return map;
}

void Fields(PacketBody& body, NetLord& lord) {
    body(Short{lord.lordId}, Short{lord.lordLV}, Short{lord.lordStage}, lord.lordExp);
    for (NetLordEquip& piece : lord.equipment) body(piece);
}

void Fields(PacketBody& body, NetBeast& beast) {
    body(Short{beast.typeId}, Short{beast.level}, Short{beast.lucky});
}

void Rp_LordInfo::Fields(PacketBody& body) {
    // These three lists only take up their places in the packet: what is read into them is dropped
    // at the end of the function, and when writing they go out empty.
    std::vector<int16_t> unusedList1, unusedList2;
    std::vector<NetBeast> beasts;
    body(lord, unusedList1, unusedList2, beasts);
}
static const Registered<Rp_LordInfo> lordInfo(ResponseInstruction::LordInfo_rp);

static const Registered<Rp_LordUpEquipLv> lordUpEquipLv(ResponseInstruction::LordEquipUpLevel_rp);

// Fields skips the skill lists unless the stage rose and skills were unlocked. Without this, a
// reused reply would still hold the skills of an earlier one.
void Rp_LordUpEquipStage::ResetOptionalFields() {
    updateItemList.clear();
    newActiSkillList.clear();
    newPassiveSkillList.clear();
}

void Rp_LordUpEquipStage::Fields(PacketBody& body) {
    body(equip, updateItemList, FlagAsNumber{isLordUpStage, 0});
    if (!isLordUpStage) return;
    body(Short{lordStage}, FlagAsNumber{anyNewUnlockSkill, 0});
    if (anyNewUnlockSkill) body(ShortList{newActiSkillList}, ShortList{newPassiveSkillList});
}
static const Registered<Rp_LordUpEquipStage> lordUpEquipStage(ResponseInstruction::LordEquipUpStage_rp);

void Rp_LordUpAllEquipLv::Fields(PacketBody& body) {
    // The packet has four pieces in a row, so the map passes through an array. When writing, the
    // array is filled from the map; when reading, body overwrites it. The map is then rebuilt from
    // it in both cases: slot 2 at level 15 becomes {2, 0, 15} and then 2 with 15 again.
    std::array<NetLordEquip, 4> pieces;
    size_t pieceIndex = 0;
    for (const auto& [position, level] : equipLvMap) {
        if (pieceIndex < pieces.size()) pieces[pieceIndex++] = {position, 0, level};
    }
    for (NetLordEquip& piece : pieces) body(piece);
    body(costGold, curGold);
    equipLvMap.Clear();
    for (const NetLordEquip& piece : pieces) equipLvMap.Set(piece.position, piece.level);
}
static const Registered<Rp_LordUpAllEquipLv> lordUpAllEquipLv(ResponseInstruction::LordAllEquipUpLevel_rp);
