#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "config/social/GangConfig.h"
#include "platform/services/Clock.h"

// Data of gangs as sent by the server. The values of all enumerations are part of the protocol.

enum class GangPosition { Mgr = 0, DeputyMgr = 1, Mass = 2 };
enum class JoinLimitType { UnNeedValidate = 0, NeedValidate = 1 };
enum class ApplyState { UnApply = 0, Applyed = 1 };

struct Gang {
    static constexpr int MaxNameLength = 8;  // longest name that fits on a flag

    int gangId = 0;
    std::string icon;  // badge name
    std::string gangName;
    int level = 0;
    std::string mgrName;
    int member = 0;
    int exp = 0;
    ApplyState applyState{};
};

struct GangMember {
    int memberId = 0;
    std::string headIcon;
    std::string nickName;
    int userLv = 0;
    GangPosition pos{};
    int lastLoginTime = 0;  // days since the last login
    int donate = 0;         // total of the member's donations
};

struct GangApplyer {
    int id = 0;
    int applyerId = 0;
    std::string headIcon;
    std::string nickName;
    int level = 0;
};

struct GangAward {
    static constexpr int ContributionItemId = 2001;  // item id of the contribution points that donations earn
    int itemId = 0;
    int count = 0;
};

enum class GangPartyState { Closed = 0, Opened = 1 };

struct GangParty {
    GangPartyState state{};
    int lordId = 0;  // player id of the feast's host
    int time = 0;    // seconds between the opening of the feast and recordTime
    int64_t recordTime = Clock::Now();
    std::string nickName;
    GangPartyType type{};
    int partyId = 0;

    int RemainingSeconds() const;
    bool IsOpen() const { return state == GangPartyState::Opened && RemainingSeconds() >= 0; }
};

// --- Result codes of requests, and the models that replies update.

enum class IsJoinedGangState { Joined = 0, UnJoin = 1 };
struct IsJoinedGangModel {
    IsJoinedGangState result = IsJoinedGangState::UnJoin;
    int gangId = 0;
};

struct GangListModel {
    std::vector<Gang> GangList;
};

enum class CreateGangState {
    Success = 0,
    UserLvNotEnough = 1,
    UserDiamondNotEnough = 2,
    DataError = 3,
    UserHasCreatedGang = 4
};
enum class JoinGangState {
    JoinSuccess = 0,
    ApplySuccess = 1,
    UserLvNotEnough = 2,
    UserIsJoinSomeGang = 3,
    ApplyTimesEnough = 4,
    GangMemberEnough = 5,
    DataError = 6,
    UserHasApplyed = 7
};
enum class QuickJoinGangState { JoinSuccess = 0, GangNotFound = 1 };
enum class CancelGangApplyState { CencelSuccess = 0, DataError = 1 };

enum class GangMemberListState { Success = 0, DataError = 1 };
struct GangMemberListModel {
    GangMemberListState result{};
    std::string badgeIcon;
    std::string gangName;
    int mgrId = 0;
    std::string mgrName;
    std::string notice;
    int gangLv = 0;
    int exp = 0;
    GangPosition userPos = GangPosition::Mass;
    std::vector<GangMember> MemberList;  // sorted by position, then by donations
};

struct GangApplyListModel {
    JoinLimitType joinType{};
    int limitLv = 0;  // minimum level of applicants; only used if they must be approved
    std::vector<GangApplyer> ApplyerList;
};

enum class GangAgreeApplyState { Success = 0, MemberEnough = 1, DataError = 2 };
enum class GangRefuseApplyState { Success = 0, DataError = 1 };
enum class ChangeGangLogoState { Success = 0, NoAuthority = 1, SameLogo = 2, DataError = 3 };
enum class ActiveTransferGangState { Success = 0, NoAuthority = 1, DataError = 2 };
enum class KikOutGangState { Success = 0, NoAuthority = 1, DataError = 2 };
enum class AppointGangDeputyMgrState { Success = 0, NoAuthority = 1, DeputyMgrEnough = 2, DataError = 3 };
enum class CancelGangDeputyMgrState { Success = 0, NoAuthority = 1, DataError = 2 };
enum class ExitGangState { ExitSuccess = 0, GangDissolution = 1, DataError = 2 };
enum class DissolveGangState { Success = 0, NoAuthority = 1, DataError = 2 };
enum class SettingGangJoinLimitState { Success = 0, NoAuthority = 1, DataError = 2 };

enum class GangDonateInfoState { NotDonateToday = 0, DonatedToday = 1, DataError = 2, TodayExitSomeGang = 3 };
enum class GangDonateState {
    Success = 0,
    DonatedToday = 1,
    GoldNotEnough = 2,
    DiamondNotEnough = 3,
    NotAllowedJoinGangActivity = 4,
    DataError = 5
};

enum class GangDiceInfoState { NotThrow = 0, Throwing = 1, DiceTimesEnough = 2, TodayExitSomeGang = 3, DataError = 4 };
struct GangDiceInfoModel {
    GangDiceInfoState result{};
    bool isHasToayBest = false;
    std::string todayBestNickName;
    int todayBestCount = 0;    // number of throws with six sixes by today's best player
    int diceTimes = 0;         // dice games started today
    int changeThrowTimes = 0;  // how often the player has thrown dice again today
    int gangLv = 0;
    std::vector<int> nums;             // numbers on the dice of the current or last game
    std::string diceNumbersText;       // the numbers on the dice, as the text that the server sent
    std::vector<GangAward> awardList;  // rewards for the numbers on the dice

    bool HasDiceInfo() const { return result >= GangDiceInfoState::NotThrow && result < GangDiceInfoState::DataError; }
};

enum class GangStartDiceState { Success = 0, Throwing = 1, DiceTimesEnough = 2, TodayExitSomeGang = 3, DataError = 4 };
enum class GangDiceChangeThrowState {
    Success = 0,
    NotStartThrow = 1,
    DiamondNotEnough = 2,
    TodayExitSomeGang = 3,
    AllSix = 4,
    DataError = 5
};
enum class GangDiceCompleteState { Success = 0, NotStartThrow = 1, DataError = 2 };

enum class GangPartyInfoState { Success = 0, TodayExitSomeGang = 1, DataError = 2 };
struct GangPartyInfoModel {
    GangPartyInfoState result{};
    std::vector<GangParty> gangPartyList;
};
enum class OpenGangPartyState {
    Success = 0,
    HasOpened = 1,
    PlayerOpenedToday = 2,
    TodayExitSomeGang = 3,
    DiamondNotEnough = 4,
    DataError = 5
};
struct OpenGangPartyModel {
    OpenGangPartyState result{};
    GangPartyType type{};
    int awardCount = 0;
};
enum class JoinGangPartyState {
    Success = 0,
    PartyNotExist = 1,
    PlayerJoinTimesEnough = 2,
    TodayExitSomeGang = 3,
    CannotJoinSelfOpenedParty = 4,
    DataError = 5
};
struct JoinGangPartyModel {
    JoinGangPartyState result{};
    GangPartyType type{};
    int joinAwardCount = 0;
};
