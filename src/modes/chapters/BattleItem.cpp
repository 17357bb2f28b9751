#include "modes/chapters/BattleItem.h"

#include "app/texts/TextManger.h"
#include "app/ui/StarObj.h"
#include "app/ui/TipPool.h"
#include "city/MainCityManager.h"
#include "config/battle/BattleConfig.h"
#include "modes/chapters/BattleInfoWindow.h"
#include "modes/chapters/BattleRecordInfo.h"
#include "modes/chapters/Gate.h"
#include "platform/scene/Time.h"
#include "player/UserInfo.h"

namespace {

constexpr const char* Unknown = "0";  // icon id for a place on the map without a battle

// Drifting mist in front of battles that aren't unlocked yet.
class Mist : public Widget {
public:
    void Draw(Painter& painter) override {
        const float drift = 4 * std::sin(Time::RealIdleTime() * 0.5f + gameObject->Position().x);
        const Color thick = Tint().WithAlpha(0.75f);
        for (const glm::vec2 place : {glm::vec2(-0.2f, -0.3f), {0.25f, -0.12f}, {0.05f, -0.42f}})
            painter.Ellipse(place * size + glm::vec2(drift, 0), size * glm::vec2(0.55f, 0.2f), thick, thick.Faded(0));
    }
};

}  // namespace

BattleItem* BattleItem::Build(Layout& ui, glm::vec2 place) {
    BattleItem* item = nullptr;
    ui.At(place.x, place.y, [&] {
        ui.Stack(Width, 96, [&] {
            ClickListener::Of(ui.Here())->looksPressed = true;
            item = ui.Here()->Add<BattleItem>();
            item->gate = ui.Add<Gate>(Width, 80);
            ui.At(32, 32, [&] { item->flag = ui.Flag("", 74); });
            item->mist = ui.Add<Mist>(Width * 1.3f, 100)->gameObject;
            ui.At(0, -56, [&] {
                item->starGround = ui.Ground(Skin::Note, {.height = 26, .padding = 4}, [&] {
                    item->starObj = StarObj::OutOf(ui, BattleRecordInfo::MaxStar, 18);
                });
            });
            ui.At(-44, 30, [&] {
                item->tagObj =
                    ui.Ground(Skin::Note, {.height = 28, .padding = 5}, [&] { item->tagLb = ui.Centred(18, 40); });
            });
        });
    });
    return item;
}

void BattleItem::OnCreate() {
    OnClick(gameObject, {this, &BattleItem::OnChoose});
}

void BattleItem::Show(const BattleConfig* config, bool isBattled, bool isReady) {
    m_config = config;
    m_state = config && isReady     ? BattleItemState::PrepareTo
              : config && isBattled ? BattleItemState::Completed
                                    : BattleItemState::Lock;
    const bool isNext = m_state == BattleItemState::PrepareTo, isLocked = m_state == BattleItemState::Lock;
    if (config) gameObject->name = "BattleItem" + std::to_string(config->typeID);
    const Seal sign = Skin::SealOf(config ? config->icon : Unknown);
    flag->sign = sign.text;
    flag->color = isNext ? Ink::Red : sign.color;
    gate->isGate = config && !config->tag.empty();
    gate->isAwaiting = isNext;
    flag->SetAlpha(isLocked ? 0.45f : 1);
    gate->SetAlpha(isLocked ? 0.4f : 1);
    mist->SetActive(isLocked);
    gameObject->localScale = glm::vec3(isNext ? NextScale : 1);

    const auto record =
        config && m_state == BattleItemState::Completed ? UserInfo::GetBattleRecordInfo(config->typeID) : nullptr;
    starGround->SetActive(record != nullptr);
    if (record) starObj->ShowCurStar(record->curStar);
    gameObject->SetActive(true);
}

void BattleItem::Hide() {
    m_config = nullptr;
    gameObject->SetActive(false);
}

void BattleItem::ShowTag(const std::string& tag) {
    tagLb->text = tag;
    tagObj->SetActive(true);
}

void BattleItem::ShowNight(bool isNight) {
    gate->isNight = isNight;
    mist->Get<Widget>()->color = isNight ? Color::Bytes(92, 96, 114) : Color::Bytes(246, 236, 214);
}

void BattleItem::OnChoose(GameObject*) {
    if (!m_config || m_state == BattleItemState::Lock) {
        SimpleTip::ShowTip(TextManger::StageLock);
    } else if (m_state == BattleItemState::PrepareTo || m_config->canRepeat) {
        MainCityManager::Open<BattleInfoWindow>(m_config);
    }
}
