/*
 * Builds a battle's place on the chapter map and keeps its look in step with the player's
 * progress. Build lays out the gate, flag, mist, stars and tag once; Show then turns a config and
 * two progress flags into a state, from which colours, scale, mist and stars follow. SetNight has
 * to run before Show, because Show copies the mist's colour into the gate's haze. A click reads
 * the config and state that Show stored last and opens the battle window or shows a tip.
 */
#include "modes/chapters/BattleItem.h"

#include "app/texts/TextManger.h"
#include "app/ui/StarObj.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/battle/BattleConfig.h"
#include "modes/chapters/BattleInfoWindow.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/chapters/scenery/Gate.h"
#include "platform/scene/Time.h"
#include "player/UserInfo.h"

namespace {

constexpr const char* UnknownBattleIcon = "0";  // icon id for a place on the map without a battle

// Drifting mist in front of battles that aren't unlocked yet.
class MistOverlay : public Widget {
public:
    void Draw(Painter& painter) override {
        // The x position shifts the phase, so mists at different places don't drift in step. Each
        // moves at most 4 units either way.
        const float driftX = 4 * std::sin(Time::RealIdleAnimationTime() * 0.5f + gameObject->Position().x);
        const Color mistColor = Tint().WithAlpha(0.75f);
        for (const glm::vec2 relativeOffset : {glm::vec2(-0.2f, -0.3f), {0.25f, -0.12f}, {0.05f, -0.42f}})
            painter.Ellipse(relativeOffset * size + glm::vec2(driftX, 0), size * glm::vec2(0.55f, 0.2f), mistColor,
                            mistColor.Faded(0));
    }
};

}  // namespace

BattleItem* BattleItem::Build(Layout& ui, glm::vec2 position) {
    BattleItem* item = nullptr;
    ui.At(position.x, position.y, [&] {
        ui.Stack(Width, 96, [&] {
            ClickListener::Of(ui.Here())->isButton = true;
            item = ui.Here()->Add<BattleItem>();
            item->gate = ui.Add<Gate>(Width, 80);
            ui.At(32, 32, [&] { item->flag = ui.Flag("", 74); });
            item->mistObj = ui.Add<MistOverlay>(Width * 1.3f, 100)->gameObject;
            ui.At(0, -56, [&] {
                item->starBackground = ui.Background(Skin::Note, {.height = 26, .padding = 4}, [&] {
                    item->starObj = StarObj::BuildRow(ui, BattleRecordInfo::MaxStar, 18);
                });
            });
            ui.At(-44, 30, [&] {
                item->tagBackground = ui.Background(Skin::Note, {.height = 28, .padding = 5},
                                                    [&] { item->tagLb = ui.CenteredLabel(18, 40); });
            });
        });
    });
    return item;
}

void BattleItem::OnCreate() {
    OnClick(gameObject, {this, &BattleItem::OnBattleChosen});
}

void BattleItem::Show(const BattleConfig* config, bool isBattled, bool isReady) {
    m_config = config;
    // Ready wins over battled, and a null config ends as Lock whatever the flags say.
    m_state = config && isReady     ? BattleItemState::PrepareTo
              : config && isBattled ? BattleItemState::Completed
                                    : BattleItemState::Lock;
    const bool isNextBattle = m_state == BattleItemState::PrepareTo, isLocked = m_state == BattleItemState::Lock;
    if (config) gameObject->name = "BattleItem" + std::to_string(config->typeID);
    const Seal sign = Skin::SealOf(config ? config->icon : UnknownBattleIcon);
    flag->text = sign.text;
    flag->color = isNextBattle ? Ink::Red : sign.color;
    gate->isCityGate = config && !config->tag.empty();
    gate->isNextBattle = isNextBattle;
    flag->SetAlpha(isLocked ? 0.45f : 1);
    // The haze shares the mist's hue, and alpha 0 hides it once the battle is unlocked.
    gate->haze = mistObj->Get<Widget>()->color.WithAlpha(isLocked ? 0.6f : 0);
    mistObj->SetActive(isLocked);
    gameObject->localScale = glm::vec3(isNextBattle ? NextBattleScale : 1);

    // Only a won battle looks up its record. Without one the stars stay hidden, so a null record
    // needs no other handling.
    const auto record =
        config && m_state == BattleItemState::Completed ? UserInfo::GetBattleRecordInfo(config->typeID) : nullptr;
    starBackground->SetActive(record != nullptr);
    if (record) starObj->ShowCurStar(record->curStar);
    gameObject->SetActive(true);
}

// Show has to be called again to bring the item back, since this drops the config too.
void BattleItem::Hide() {
    m_config = nullptr;
    gameObject->SetActive(false);
}

void BattleItem::ShowTag(const std::string& tag) {
    tagLb->text = tag;
    tagBackground->SetActive(true);
}

void BattleItem::SetNight(bool isNight) {
    gate->isNight = isNight;
    mistObj->Get<Widget>()->color = isNight ? Color::Bytes(92, 96, 114) : Color::Bytes(246, 236, 214);
}

void BattleItem::OnBattleChosen() {
    // A won battle that can't be repeated matches neither branch, so a click on it does nothing.
    if (!m_config || m_state == BattleItemState::Lock) {
        SimpleTip::ShowTip(TextManger::StageLock);
    } else if (m_state == BattleItemState::PrepareTo || m_config->canRepeat) {
        MainCityManager::Open<BattleInfoWindow>(m_config);
    }
}
