// Messages 1185 to 1195: the mine world, where players fight for mines. Messages 1224 to 1227: its cast plans (the
// order of automatic casting).
#include "battle/BattleResult.h"
#include "modes/mine/MineInfo.h"
#include "modes/mine/MineRecords.h"
#include "modes/mine/MineWorldInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/PlayerTexts.h"
#include "net/actions/CastPlanActions.h"
#include "net/records/StandardStatus.h"
#include "player/StrengthInfo.h"
#include "player/UserInfo.h"
#include "player/ZhenRongInfo.h"

using namespace ActionGeneralTranslate;

// Decodes the messages of the mine world and applies most of them to the MineWorldInfo singleton,
// while items, strength and the list of defending heroes go to UserInfo. The order of requests
// matters: a page of mines is kept only if its city is known, and a reply about one mine updates
// it only if its page is loaded. MineAction holds the steps that requests about one mine share.
// The owner decoder reads the part that page entries and mine details have in common, and the cast
// plans build on the shared strategy actions.
static NetMineDetail DecodeMineOwner(NetReader& reader) {
    NetMineDetail mine;
    mine.ownerType = static_cast<MineOwnerType>(reader.getShort());
    // Only an enemy comes with a name and level. For other owner types, both keep their initial
    // values.
    if (mine.ownerType == MineOwnerType::Enemy) {
        mine.ownerNick = PlayerTexts::ReadName(reader);
        mine.ownerLv = reader.getShort();
    }
    // An empty mine has no reward list. Reading one anyway would take bytes from the next mine on
    // the page.
    if (mine.ownerType == MineOwnerType::Empty) return mine;
    for (const NetItemInfo& item : DecodeNetItemList(reader)) mine.extraReward.push_back({item.typeID, item.num});
    return mine;
}

static NetMineDetail DecodeMineDetail(NetReader& reader) {
    NetMineDetail mine = DecodeMineOwner(reader);
    // DecodeMineOwner returns early for an empty mine, but the caller can't see that, so the check
    // is needed again before the times are read.
    if (mine.ownerType == MineOwnerType::Empty) return mine;
    mine.occupyTime = reader.getInt();
    mine.leftTime = reader.getInt();
    mine.occupyProtectTime = reader.getInt();
    mine.robProtectTime = reader.getInt();
    mine.canRob = reader.getShort() != 0;
    // The item is in the reply only if the flag before it isn't 0.
    if (mine.canRob) mine.robItemInfo = DecodeItemInfo(reader);
    return mine;
}

static MineFighterInfo DecodeMineFighter(NetReader& reader) {
    MineFighterInfo fighter;
    fighter.fighterId = reader.getInt();
    fighter.mineId = reader.getInt();
    return fighter;
}

class Action1185 : public GameAction {  // gets the list of cities, which contain the mines
    void DecodePackage() override {
        // The cities are kept in a member, which Apply reads instead of the result.
        actionResult.reset();
        cities = DecodeMineCityList(*reader);
    }
    void Apply() override { MineWorldInfo::Instance().AddCities(cities); }
    std::vector<NetMineCity> cities;
};
static const Registered<Action1185> mineCityInfo(ActionType::MineCityInfo);

class Action1186 : public GameAction {  // gets one page of mines in a city
    void SendParameter() override {
        SendShort("cityId");
        SendShort("page");
    }
    void DecodePackage() override {
        actionResult.reset();
        // The reply names its city and page itself, and Apply files the mines by these values, not
        // by the request's parameters.
        cityId = reader->getWORD();
        page = reader->getWORD();
        reader->Records([&] {
            MinePageEntry& mine = mines.emplace_back();
            mine.id = reader->getInt();
            mine.typeId = reader->getWORD();
            mine.position = reader->getWORD();
            mine.ownerInfo = DecodeMineOwner(*reader);
        });
    }
    void Apply() override {
        const auto* city = MineWorldInfo::Instance().cityMap.Find(cityId);
        if (!city) return;
        MineCityInfo::Page& loadedMines = (*city)->minePageInfo[page];
        // The names are bound by position, so they have to follow the member order of
        // MinePageEntry. Swapping two of its int members would still compile but mix up their
        // values.
        for (const auto& [id, typeId, position, ownerInfo] : mines) {
            auto& mine = loadedMines[id];
            // A mine that is already loaded keeps its object and is updated in place, so whoever
            // holds it sees the new owner. Mines that the reply leaves out aren't removed from the
            // page.
            if (!mine) mine = std::make_shared<MineInfo>();
            mine->UpdateBaseInfo(id, typeId, position, ownerInfo.ownerType, ownerInfo.ownerNick, ownerInfo.ownerLv,
                                 ownerInfo.extraReward);
        }
    }
    struct MinePageEntry {
        int id = 0;
        int typeId = 0;
        int position = 0;
        NetMineDetail ownerInfo;
    };
    int cityId = 0;
    int page = 0;
    std::vector<MinePageEntry> mines;
};
static const Registered<Action1186> minePageInfo(ActionType::MinePageInfo);

// Base for requests about one mine. The reply updates the mine if its page is loaded.
class MineAction : public GameAction {
protected:
    // Null if the mine's page isn't loaded. The field with the mine's id has two names.
    MineInfo* FindRequestedMine() const {
        // Messages 1187 and 1188 use "id"; 1190 to 1192 and 1194 use "mId". If a request had both,
        // "id" would win.
        return MineWorldInfo::Instance().FindMine(param.Int(param.Has("id") ? "id" : "mId"));
    }
    void ReadDetail() { StoreRecord("mineDetail", DecodeMineDetail(*reader)); }
    // Does nothing if the reply had no detail or the mine isn't loaded, so callers needn't check
    // the status first.
    void ApplyDetail() const {
        const auto detail = actionResult->Record<NetMineDetail>("mineDetail");
        if (detail && FindRequestedMine()) FindRequestedMine()->UpdateDetail(*detail);
    }
    // Skips the update if the reply had no strength under this key, as when message 1190 answers
    // that a fight is needed.
    void ApplyStrength(std::string_view key) const {
        if (const auto currentStrength = actionResult->Record<NetStrengInfo>(key))
            UserInfo::strength->UpdateFromNet(*currentStrength);
    }
    void ApplyItems(std::string_view key) const {
        UserInfo::ProcessNetChangeItems(actionResult->List<NetChangeItemInfo>(key));
    }
};

class Action1187 : public MineAction {
    void SendParameter() override { SendInt("id"); }
    void DecodePackage() override { ReadDetail(); }
    void Apply() override { ApplyDetail(); }
    bool IsRepeatable() const override { return true; }
};
static const Registered<Action1187> mineDetail(ActionType::MineDetail);

class Action1188 : public MineAction {  // collects a mine's yield
    void SendParameter() override { SendInt("id"); }
    void DecodePackage() override { StoreValue("awardList", DecodeNetChangeItemInfos(*reader)); }
    void Apply() override {
        ApplyItems("awardList");
        // The reply lists the items but not the mine's new state, so the collected reward is
        // cleared here. The items are applied even if the mine isn't loaded.
        if (FindRequestedMine()) FindRequestedMine()->ClearExtraReward();
    }
};
static const Registered<Action1188> mineGetExtraReward(ActionType::MineGetExtraReward, Command);

// The status is only kept in the result. Nothing here changes the lineup stored in the mine;
// message 1194 fetches it.
class Action1189 : public GameAction {  // sets the defenders of a mine
    void SendParameter() override {
        SendInt("mId");
        WriteZhenRongInfoInPacket(param);
    }
    void DecodePackage() override { ReadShortAs<StandardStatus>("status"); }
};
static const Registered<Action1189> mineSetDefenceZhen(ActionType::MineSetDefenceZhen);

class Action1190 : public MineAction {  // attacks a mine, or occupies it if it has become free
    void SendParameter() override {
        SendShort("type");
        SendInt("mId");
    }
    void DecodePackage() override {
        // The status decides what follows: a direct success brings the new strength and the mine,
        // a needed fight brings the defenders, and a failure brings the mine's current detail. The
        // strength has to be read before the detail.
        switch (ReadShortAs<PrepareMineFightResult>("status")) {
            case PrepareMineFightResult::DirectSuccess:
                StoreRecord("newStrengInfo", DecodeNetStrengInfo(*reader));
                ReadDetail();
                break;
            case PrepareMineFightResult::NeedFight:
                StoreRecord("mineCurDefenceInfo", DecodeNetPlayerZhenInfo(*reader));
                break;
            case PrepareMineFightResult::Fail: ReadDetail(); break;
            default: break;
        }
    }
    // Needs no switch on the status, because both steps skip what the reply didn't bring. After
    // NeedFight, neither changes anything.
    void Apply() override {
        ApplyStrength("newStrengInfo");
        ApplyDetail();
    }
};
static const Registered<Action1190> minePrepareFight(ActionType::MinePrepareFight, Command);

class Action1191 : public MineAction {
    void SendParameter() override {
        SendShort("type");
        SendInt("mId");
        WriteZhenRongInfoInPacket(param);
    }
    void DecodePackage() override {
        const auto status = ReadShortAs<MineFightStatus>("status");
        // The strength is in the reply whatever the status is, so it is read before the branch.
        // Only then comes either the battle or, if the fight can't start, the mine's detail.
        StoreRecord("strengthInfo", DecodeNetStrengInfo(*reader));
        if (status == MineFightStatus::Start)
            StoreValue("battleInfo", DecodeArenaBattleInfo(*reader));
        else
            ReadDetail();
    }
    void Apply() override {
        ApplyStrength("strengthInfo");
        ApplyDetail();
    }
};
static const Registered<Action1191> mineStartFight(ActionType::MineStartFight, Command);

class Action1192 : public MineAction {
    void SendParameter() override {
        SendShort("battleResult");
        SendInt("mId");
    }
    // The reply grows with the outcome: after a battle that wasn't won nothing more is read, a win
    // adds the type of fight, and only a won robbery adds the items.
    void DecodePackage() override {
        if (ReadShortAs<BattleResult>("battleResult") != BattleResult::Win) return;
        if (ReadShortAs<MineFightType>("type") == MineFightType::Rob)
            StoreValue("robItemList", DecodeNetChangeItemInfos(*reader));
    }
    void Apply() override { ApplyItems("robItemList"); }
};
static const Registered<Action1192> mineFightResult(ActionType::MineFightResult, Command);

class Action1193 : public GameAction {  // gets the city and page of each of the player's mines
    void DecodePackage() override {
        std::vector<UserMineBrief> mines;
        reader->Records([&] {
            UserMineBrief& mine = mines.emplace_back();
            mine.locateCityId = reader->getWORD();
            mine.locateCityPage = reader->getWORD();
        });
        StoreValue("mineBriefList", std::move(mines));
    }
    void Apply() override {
        const auto& ownMines = actionResult->List<UserMineBrief>("mineBriefList");
        // Counts all the player's mines, including those in cities that aren't loaded and so get
        // no mark below.
        MineWorldInfo::Instance().ownMineCount = static_cast<int>(ownMines.size());
        // All marks are removed before the new ones are set. Otherwise a page would stay marked
        // after the player has lost the mine there.
        for (const auto& [id, city] : MineWorldInfo::Instance().cityMap) city->UnmarkUserMines();
        for (const UserMineBrief& mine : ownMines) {
            const auto* city = MineWorldInfo::Instance().cityMap.Find(mine.locateCityId);
            if (city) (*city)->MarkUserMine(mine.locateCityPage);
        }
    }
};
static const Registered<Action1193> mineUserMine(ActionType::MineUserMine);

class Action1194 : public MineAction {  // gets all heroes who defend mines, and the lineup of one mine
    void SendParameter() override { SendInt("mId"); }
    void DecodePackage() override {
        mineFighters = reader->RecordList(DecodeMineFighter);
        StoreRecord("mineDefenceZhenRong", DecodeNetZhenRongInfo(*reader));
    }
    void Apply() override {
        // Replaced as a whole and before the mine is looked up, so the list of defending heroes is
        // current even if this mine isn't loaded.
        UserInfo::inMineFighterList = mineFighters;
        if (!FindRequestedMine()) return;
        // A reference, so that the new lineup below lands in the mine itself and not in a local
        // copy of its pointer.
        auto& lineup = FindRequestedMine()->curDefenceZhenRong;
        if (!lineup) lineup = std::make_shared<ZhenRongInfo>();
        lineup->UpdateFromNet(*actionResult->Record<NetZhenRongInfo>("mineDefenceZhenRong"));
    }
    std::vector<MineFighterInfo> mineFighters;
};
static const Registered<Action1194> mineGetDefenceZhen(ActionType::MineGetDefenceZhen);

class Action1195 : public GameAction {  // gets the player's lineup for attacks on mines
    void DecodePackage() override { StoreRecord("zhenrong", DecodeNetZhenRongInfo(*reader)); }
    void Apply() override {
        // Updates the existing lineup and, unlike message 1194, creates none, so
        // MineAttackZhenRong has to be set before this reply arrives.
        MineWorldInfo::Instance().MineAttackZhenRong->UpdateFromNet(*actionResult->Record<NetZhenRongInfo>("zhenrong"));
    }
};
static const Registered<Action1195> mineAttackZhenRong(ActionType::MineAttackZhenRong);

class Action1224 : public GetStrategyAction {  // gets the cast plan for attacks on mines
    void Apply() override {
        MineWorldInfo::Instance().MineAttackStrategy = actionResult->Record<BattleStrategy>("strategy");
    }
};
static const Registered<Action1224> getMineAttackStrategy(ActionType::GetMineAttackStrategy);

class Action1225 : public SaveStrategyAction {
    void SendParameter() override { SendStrategy(); }
    void Apply() override {
        // The local plan is replaced only once IsSaved() confirms the save; until then the
        // previous one stays in use.
        if (IsSaved()) MineWorldInfo::Instance().MineAttackStrategy = strategy();
    }
};
static const Registered<Action1225> saveMineAttackStrategy(ActionType::SaveMineAttackStrategy);

class Action1226 : public GetStrategyAction {  // gets the cast plan for the defence of one mine
    void SendParameter() override { SendInt("mineId"); }
    void Apply() override {
        // Looks the mine up directly, because FindRequestedMine knows only the names "id" and
        // "mId". If the mine isn't loaded, the plan is not stored in the mine world.
        if (MineInfo* mine = MineWorldInfo::Instance().FindMine(param.Int("mineId")))
            mine->DefenceStrategy = actionResult->Record<BattleStrategy>("strategy");
    }
};
static const Registered<Action1226> getMineDefenceStrategy(ActionType::GetMineDefenceStrategy);

class Action1227 : public SaveStrategyAction {
    void SendParameter() override {
        // The mine's id goes ahead of the plan, so these two calls can't be swapped.
        SendInt("mineId");
        SendStrategy();
    }
    void Apply() override {
        MineInfo* mine = MineWorldInfo::Instance().FindMine(param.Int("mineId"));
        // Both conditions are needed: a failed save must not change the local plan, and a mine
        // that isn't loaded has no place for it. In that case message 1226 can fetch the plan
        // later.
        if (mine && IsSaved()) mine->DefenceStrategy = strategy();
    }
};
static const Registered<Action1227> saveMineDefenceStrategy(ActionType::SaveMineDefenceStrategy);
