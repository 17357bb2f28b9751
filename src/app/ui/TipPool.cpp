#include "app/ui/TipPool.h"

#include <algorithm>
#include <stdexcept>

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/GameManager.h"
#include "app/texts/TextManger.h"
#include "app/ui/UIManager.h"
#include "city/MainCityManager.h"
#include "config/texts/TextConfig.h"
#include "platform/scene/Scenes.h"

// Where the lowest toast comes to rest, and how far apart they stand.
static constexpr float Height = 200, RowHeight = 60;
static constexpr size_t MostAtOnce = 3;  // on the screen

Ref<TipPool> TipPool::m_instance;

void SimpleTip::ShowTip(const std::string& text, float delay, float z) {
    if (TipPool* host = TipPool::instance()) host->ShowTip(text, delay, z);
}

void TipObj::ShowTip(const std::string& text, float duration, std::function<void(TipObj*)> endAction) {
    onShowEnd = std::move(endAction);
    gameObject->SetActive(true);
    label->text = text;
    if (ground) ground->size.x = std::min(label->PrintedSize().x, label->size.x) + 60;
    for (Tween* tween : tweenList) tween->Restart();
    StopAllRoutines();
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(duration, [this] { OnDisplayEnd(); }));
}

void TipObj::OnDisplayEnd() {
    if (onShowEnd) onShowEnd(this);
    for (Tween* tween : tweenList) tween->Reset();
    gameObject->SetActive(false);
}

void TipObj::EndEarly() {
    StopAllRoutines();
    OnDisplayEnd();
}

TipPool* TipPool::instance() {
    if (!m_instance) m_instance = FindComponent<TipPool>();
    return m_instance.Get();
}

void TipPool::OnCreate() {
    if (m_instance) {
        Destroy(gameObject);
        return;
    }
    m_instance = this;
    gameObject->KeepAcrossScenes();
    if (MessageBox) MessageBox->Init();
}

void TipPool::ShowTip(const std::string& text, float duration, float z) {
    if (m_shown.size() == MostAtOnce) m_shown.front()->EndEarly();
    TipObj* tip = nullptr;
    if (_tipQueue.empty()) {
        tip = GameFactory::CreateTipObj();
        if (!tip) return;
        tip->gameObject->SetParent(toasts->gameObject);
    } else {
        tip = _tipQueue.front();
        _tipQueue.pop_front();
    }
    if (z != SimpleTip::KeepPlace) tip->gameObject->localPosition.z = z;
    tip->row = 0;
    while (std::ranges::find(m_shown, tip->row, &TipObj::row) != m_shown.end()) ++tip->row;
    m_shown.push_back(tip);
    if (tip->tweenList.size() > 1) {
        if (auto* move = dynamic_cast<TweenPosition*>(tip->tweenList[1])) {
            move->to = {0, Height + RowHeight * static_cast<float>(tip->row), tip->gameObject->localPosition.z};
            move->from = move->to - glm::vec3(0, RowHeight, 0);
        }
    }
    tip->ShowTip(text, duration, [this](TipObj* shown) { OnTipShowEnd(shown); });
}

void TipPool::OnTipShowEnd(TipObj* obj) {
    std::erase(m_shown, obj);
    _tipQueue.push_back(obj);
}

void TipPool::ShowMessage(const std::string& title, const std::string& content, bool openCharge,
                          std::function<void()> onConfirmAction) {
    if (!MessageBox) return;
    MessageBox->Show(title, content, std::move(onConfirmAction));
    MessageBox->ShowCharge(openCharge);
}

void MessageBox::ShowMessage(const std::string& title, const std::string& content, bool showCharge,
                             std::function<void()> onConfirmAction) {
    if (TipPool* host = TipPool::instance()) host->ShowMessage(title, content, showCharge, std::move(onConfirmAction));
}

void MessageBox::ShowTypeMessage(TextConfigType type) {
    const char* title = nullptr;
    switch (type) {
        case TextConfigType::NotEnoughGold: title = TextManger::NotEnoughGold; break;
        case TextConfigType::NotEnoughLordLv: title = TextManger::LordLvNotEnough; break;
        case TextConfigType::NotEnoughDiamond: title = TextManger::NotEnoughDiamond; break;
        case TextConfigType::NotEnoughStrength: title = TextManger::NotEnoughStrength; break;
        case TextConfigType::NotEnoughZhenFaUpLv:
        case TextConfigType::NotEnoughBaoXiang:
        case TextConfigType::NotEnoughKey: title = "物品数量不足"; break;
        default: throw std::out_of_range("type");
    }
    ShowMessage(title, TextManger::GetTextByType(type), false, nullptr);
}

void MessageBox::Init() {
    OnClick(Btn, {this, &MessageBox::OnBtnClick});
    OnClick(JumpToCharge, {this, &MessageBox::OnJumpToCharge});
    ShowCharge(false);
    Hide();
}

void MessageBox::Show(const std::string& title, const std::string& content, std::function<void()> onConfirmAction) {
    _onConfirmAction = std::move(onConfirmAction);
    Title->text = title;
    Content->text = content;
    UIManager::BringToFront(panel);
    gameObject->SetActive(true);
}

void MessageBox::ShowCharge(bool show) {
    JumpToCharge->SetActive(show);
    Layout::Arrange(gameObject);
}

void MessageBox::OnBtnClick(GameObject*) {
    // The action may open the box anew: it is hidden first.
    const std::function<void()> action = std::exchange(_onConfirmAction, nullptr);
    Hide();
    if (action) action();
}

void MessageBox::OnJumpToCharge(GameObject*) {
    if (Scenes::Current() == GameManager::MainSceneName) MainCityManager::Open(UIType::ChargeWindow);
    Hide();
}

static const Template<TipObj> tipObj("Prefabs/UI/TipObj", [](TipObj& toast, Layout& ui) {
    ui.Size(900, 52);
    ui.Stack(900, 52, [&] {
        toast.ground = ui.Sprite(900, 52, Skin::Note);
        toast.label = ui.Label(24, 840, Theme::OnDark);
    });
    auto* fade = toast.gameObject->Add<TweenAlpha>();
    fade->from = 0;
    toast.tweenList = {fade, toast.gameObject->Add<TweenPosition>()};
});

static const Template<TipPool> host("Prefabs/UI/TipPool", [](TipPool& pool, Layout& ui) {
    ui.Screen();
    auto* panel = ui.Panel(0, [&] {
        ui.Sheet({.width = 600, .gap = 30}, [&] {
            auto* box = pool.MessageBox = ui.Here()->Parent()->Add<::MessageBox>();
            box->Title = ui.Title("提示");
            box->Content = ui.Label(22, 520);
            box->Content->maxLines = 0;
            ui.Row({.gap = 30}, [&] {
                box->JumpToCharge = ui.Button("前往充值", 180, 56, Style::Jade);
                box->Btn = ui.Button("确定", 180, 56);
            });
        });
    });
    pool.MessageBox->panel = panel;
    pool.toasts = ui.Panel(2000, {});
});
