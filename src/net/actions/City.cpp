// Messages 1601, 1829 and 1830: the player's main data and portrait.
#include "city/guide/GuideManager.h"
#include "city/lottery/LotteryController.h"
#include "city/signin/SighInManager.h"
#include "city/tasks/MainTaskManager.h"
#include "config/lords/BeastConfig.h"
#include "modes/chapters/BattleProgressInfo.h"
#include "modes/mine/MineWorldInfo.h"
#include "net/ActionGeneralTranslate.h"
#include "net/actions/SharedReplies.h"
#include "net/records/NetMailBrief.h"
#include "player/BeastInfo.h"
#include "player/LordInfo.h"
#include "social/mail/MailManager.h"

using namespace ActionGeneralTranslate;

// Exchanges the player's portrait with the server and spreads one large reply over the managers
// held by UserInfo. In each action DecodePackage takes the fields from the reader in the order the
// server wrote them, and Apply then copies them into the shared state, so Apply relies on a
// finished decode. Most fields travel by key through actionResult, while the mine cities and
// guides travel in members. The lord's beasts are merged with the objects already in lordInfo
// instead of being replaced by new ones.
class Action1829 : public GameAction {
    void DecodePackage() override { ReadText("icon"); }
    void Apply() override { UserInfo::UserIcon = actionResult->Text("icon"); }
};
static const Registered<Action1829> getUserIconInfo(ActionType::GetUserIconInfo);

class Action1830 : public GameAction {
    void SendParameter() override { SendText("icon"); }
    void DecodePackage() override { ReadByteFlag("success"); }
    void Apply() override {
        // The reply holds just a flag, so the new portrait comes from the request's own
        // parameters. On failure the old portrait stays.
        if (actionResult->Bool("success")) UserInfo::UserIcon = param.Text("icon");
    }
};
static const Registered<Action1830> setUserIcon(ActionType::SetUserIcon, Command);

// Gets lord, beasts, sign-in, progress, lottery, mails and main tasks in one reply.
class Action1601 : public LotteryInfoAction {
    void DecodePackage() override {
        ReadShort("lordTypeId");
        ReadShort("lordLv");
        ReadInt("lordExp");
        ReadList("Children_1", [&] {
            ReadShort("beastTypeId");
            ReadShort("beastLv");
            ReadShort("beastLucky");
        });
        ReadByteFlag("isTodaySighed");
        ReadInt("monthSighTotal");
        ReadInt("nextGiftBagIndex");
        // Both progress records have the same layout and no key in the reply, so their order alone
        // tells them apart: common first, elite second.
        StoreValue("commonBattleProgress", DecodeBattleProgress(*reader));
        StoreValue("eliteBattleProgress", DecodeBattleProgress(*reader));
        ReadLotteryInfo();
        StoreValue("mailList", DecodeNormalMailList(*reader));
        mineCities = DecodeMineCityList(*reader);
        StoreValue("mainTask", reader->RecordList(&NetReader::getInt));
        // The last list of the reply; like mineCities, it's kept in a member for Apply and not
        // under a key of actionResult.
        guides = reader->RecordList(&NetReader::getInt);
    }
    void Apply() override {
        const ActionResult& result = *actionResult;
        ApplyLord();
        UserInfo::sighinMgr->InitInfo(result.Bool("isTodaySighed"), result.Int("monthSighTotal"),
                                      result.Int("nextGiftBagIndex"));
        const auto commonProgress = result.Get<NetBattleProgress>("commonBattleProgress");
        UserInfo::curCommonBattleProgressInfo->UpdateProgress(commonProgress.curChpaterId,
                                                              commonProgress.curBattleIndex);
        const auto eliteProgress = result.Get<NetBattleProgress>("eliteBattleProgress");
        UserInfo::curEliteBattleProgressInfo->UpdateProgress(eliteProgress.curChpaterId, eliteProgress.curBattleIndex);
        ApplyLotteryInfo();
        // Empties the mailbox before the reply's list goes in, so mails that the server no longer
        // lists don't remain.
        UserInfo::mailManger->DeleteAllMail();
        UserInfo::mailManger->UpdateMailListFromNet(result.List<NetMailBrief>("mailList"));
        UserInfo::mainTaskManager->Init(result.Get<std::vector<int>>("mainTask"));
        MineWorldInfo::Instance().AddCities(mineCities);
        GuideManager::instance().Init(guides);
    }
    void ApplyLord() {
        // Filled from the reply alone: a beast that the reply leaves out isn't in the new map,
        // even if the old one had it.
        LordInfo::BeastMap beasts;
        for (const ActionResult& record : actionResult->List("Children_1")) {
            const int typeId = record.Short("beastTypeId");
            const std::shared_ptr<BeastInfo> beast = FindBeast(typeId);
            beast->UpdateInfo(record.Short("beastLv"), record.Short("beastLucky"));
            beasts.Add(typeId, beast);
        }
        // Must come after the loop, because FindBeast searches the lord's old beastMap while the
        // new map is being built.
        UserInfo::lordInfo->UpdateInfo(actionResult->Short("lordTypeId"), actionResult->Short("lordLv"),
                                       actionResult->Int("lordExp"), std::move(beasts));
    }
    // Keeps the existing object of a beast, even if its stage has changed, since a window may show it.
    static std::shared_ptr<BeastInfo> FindBeast(int typeId) {
        // Made before the search because its config supplies the type to compare with. It's
        // dropped again if a known beast matches.
        auto beast = std::make_shared<BeastInfo>(typeId);
        for (const auto& [id, knownBeast] : UserInfo::lordInfo->beastMap) {
            // Beasts match by config type, not by id. An entry without a config is skipped, and if
            // the new id has no config nothing matches, so the new object is returned.
            if (!knownBeast->config || !beast->config || knownBeast->config->type != beast->config->type) continue;
            // Example: a beast known under id 11 comes back as id 12 with the same config type.
            // The old object is moved to stage 12 and returned, and ApplyLord files it under 12.
            if (id != typeId) knownBeast->UpdateStage(typeId);
            return knownBeast;
        }
        return beast;
    }
    std::vector<NetMineCity> mineCities;
    std::vector<int> guides;
};
static const Registered<Action1601> userTotalInfo(ActionType::UserTotalInfo);
