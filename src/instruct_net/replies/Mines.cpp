// Replies 2185 to 2194: mines.
#include "instruct_net/replies/Mines.h"

#include "modes/mine/MineInfo.h"
#include "modes/mine/MineWorldInfo.h"
#include "player/UserInfo.h"

// Reads and writes the mine replies and keeps three of them in shared state: cities and their
// pages go to MineWorldInfo, the list of fighters in mines to UserInfo. A page is accepted only if
// its city and page are already in MineWorldInfo, so the city data has to be applied first. In
// several packets a status or an owner type decides which fields follow, so it must be read before
// them.
void Rp_MineWorldInfo::Apply() {
    for (const NetMineCity& city : cities) MineWorldInfo::Instance().AddCityInfo(city.id, city.typeId, city.totalPage);
}
static const Registered<Rp_MineWorldInfo> mineWorldInfo(ResponseInstruction::MineWorldInfo_rp);

void Rp_MineCityPageInfo::Fields(PacketBody& body) {
    body(Short{cityId}, Short{page});
    body.List(mines, [&](Mine& mine) {
        body(Short{mine.id}, Short{mine.typeId}, Short{mine.position}, mine.ownerType);
        // The two conditions overlap: an Enemy entry has nickname, level and extra reward, an
        // Empty one has none of them, and one with another owner type has the reward alone.
        if (mine.ownerType == MineOwnerType::Enemy) body(mine.ownerNick, Short{mine.ownerLv});
        if (mine.ownerType != MineOwnerType::Empty) body(mine.extraReward);
    });
}
void Rp_MineCityPageInfo::Apply() {
    const auto* city = MineWorldInfo::Instance().cityMap.Find(cityId);
    // Find gives a pointer to the stored value, which for a city is itself a pointer, hence
    // (*city)->. If the city or the page isn't there, the whole reply is ignored.
    auto* loadedPage = city ? (*city)->minePageInfo.Find(page) : nullptr;
    if (!loadedPage) return;
    for (const Mine& mine : mines) {
        // This is a reference into the page, so a new MineInfo assigned to it is stored there at
        // once. An existing one is updated in place, and other holders of the pointer see the new
        // values.
        auto& info = (*loadedPage)[mine.id];
        if (!info) info = std::make_shared<MineInfo>();
        info->UpdateBaseInfo(mine.id, mine.typeId, mine.position, mine.ownerType, mine.ownerNick, mine.ownerLv,
                             mine.extraReward);
    }
}
static const Registered<Rp_MineCityPageInfo> mineCityPageInfo(ResponseInstruction::MineCityPageInfo_rp);

static const Registered<Rp_MineDetailInfo> mineDetailInfo(ResponseInstruction::MineDetailInfo_rp);
static const Registered<Rp_MineGetExtraAward> mineGetExtraAward(ResponseInstruction::MineGetExtraAward_rp);
static const Registered<Rp_SaveMineZhenRong> saveMineZhenRong(ResponseInstruction::SaveMineZhenRong_rp);

void Rp_PrepareMineFight::Fields(PacketBody& body) {
    body(status);
    // One payload at most follows the status; with a status not named here, the packet ends after
    // it.
    switch (status) {
        case PrepareMineFightResult::DirectSuccess: body(newStrengInfo, mineDetail); break;
        case PrepareMineFightResult::NeedFight: body(mineCurDefenceInfo); break;
        case PrepareMineFightResult::Fail: body(mineDetail); break;
        default: break;
    }
}
static const Registered<Rp_PrepareMineFight> prepareMineFight(ResponseInstruction::PrepareMineFight_rp);

void Rp_StartMineFight::Fields(PacketBody& body) {
    body(status, strengthInfo);
    if (status != MineFightStatus::Start) return body(mineDetail);
    // Each read makes a new object, so a battle that still uses the previous one isn't
    // overwritten. When writing, battleInfo must already be set.
    if (body.IsReading()) battleInfo = std::make_shared<ArenaBattleInfo>();
    body(*battleInfo);
}
static const Registered<Rp_StartMineFight> startMineFight(ResponseInstruction::StartMineFight_rp);

void Rp_MineFightResult::Fields(PacketBody& body) {
    body(status, result);
    // The packet can end at three places: here, after the type if the fight wasn't a robbery, or
    // after the robbed items.
    if (status != StandardStatus::Success || result != BattleResult::Win) return;
    body(type);
    if (type == MineFightType::Rob) body(robItemList);
}
static const Registered<Rp_MineFightResult> mineFightResult(ResponseInstruction::MineFightResult_rp);

void Rp_UserMineBrief::Fields(PacketBody& body) {
    body.List(mineBriefList, [&](UserMineBrief& mine) { body(Short{mine.locateCityId}, Short{mine.locateCityPage}); });
}
static const Registered<Rp_UserMineBrief> userMineBrief(ResponseInstruction::UserMineBrief_rp);

void Rp_GetMyInMineZhenRong::Fields(PacketBody& body) {
    body.List(inMineFighterList, [&](MineFighterInfo& fighter) { body(fighter.fighterId, Short{fighter.mineId}); });
    body(curDefenceZhenRong);
}
void Rp_GetMyInMineZhenRong::Apply() {
    // After a failure the list known so far stays in place.
    if (status == StandardStatus::Success) UserInfo::inMineFighterList = inMineFighterList;
}
static const Registered<Rp_GetMyInMineZhenRong> myInMineZhenRong(ResponseInstruction::GetMyInMineZhenRong_rp);
