/*
 * Shows toasts, which vanish by themselves, and a message box, which waits for a tap. The pool is
 * kept across scenes and recycles its toasts: one is taken from the queue or created, looks for a
 * height where it covers little, and returns to the queue through its end callback. Toasts
 * remember their final height, which the others read to stay clear of them. The box shows one
 * message at a time; lasting messages wait in a list and come back after the box is hidden, until
 * the player has confirmed them.
 */
#include "app/ui/TipPool.h"

#include <algorithm>
#include <stdexcept>

#include "app/EngineUtils.h"
#include "app/GameFactory.h"
#include "app/texts/TextManger.h"
#include "app/ui/UIManager.h"
#include "city/MainCityManager.h"
#include "config/texts/TextConfig.h"
#include "game/GameManager.h"
#include "platform/base/Text.h"
#include "platform/scene/Scenes.h"
#include "platform/ui/Fade.h"
#include "platform/ui/ImpatientTaps.h"
#include "platform/ui/Painting.h"
#include "platform/ui/UIRoot.h"

static constexpr float RowHeight = 60;
static constexpr size_t MaxVisibleToasts = 3;

Ref<TipPool> TipPool::m_instance;

void SimpleTip::ShowTip(const std::string& text, float delay, float z) {
    // Without a pool the toast is silently dropped.
    if (TipPool* pool = TipPool::instance()) pool->ShowTip(text, delay, z);
}

// How bad it is if a toast covers the widget; 0 if it doesn't matter. Large texts, such as titles and balances, count
// most.
static float ContentImportanceOf(const Widget& widget) {
    constexpr float MaxIconWidth = 120;
    if (const auto* label = dynamic_cast<const Label*>(&widget)) return label->fontSize >= 26 ? 4 : 1;
    if (dynamic_cast<const VerticalText*>(&widget) || dynamic_cast<const OutlinedText*>(&widget)) return 4;
    if (dynamic_cast<const PieceWidget*>(&widget) || dynamic_cast<const Button*>(&widget)) return 2;
    // A painting whose `isDark` is set, to either value, is the background of a text.
    if (const auto* painting = dynamic_cast<const Painting*>(&widget))
        return painting->isDark.has_value() && painting->size.x < Screen::MinSize.x / 2 ? 2 : 0;
    const auto* sprite = dynamic_cast<const Sprite*>(&widget);
    if (!sprite) return 0;
    // Apart from notes, a sprite counts only if it is narrower than 120, like an icon; larger ones
    // are treated as backgrounds and may be covered.
    return sprite->name == Skin::Note ? 2 : sprite->size.x < MaxIconWidth ? 1 : 0;
}

// The visible area of a widget. For a label, this is only the part that its text takes up.
static Ui::VisibleWidget::Area ContentArea(const Ui::VisibleWidget& shown) {
    Ui::VisibleWidget::Area area = shown.VisibleArea();
    const auto* label = dynamic_cast<const Label*>(shown.widget);
    // At scale 1, a label 300 wide with 100 of text has 200 unused: centred text keeps the middle
    // 100, left-aligned text gives up all 200 on the right.
    const float unusedWidth = label ? area.max.x - area.min.x - label->TextSize().x * std::abs(shown.scale.x) : 0;
    if (unusedWidth <= 0) return area;
    const float leftFraction = label->alignment == Label::Alignment::Left    ? 0
                               : label->alignment == Label::Alignment::Right ? 1
                                                                             : 0.5f;
    area.min.x += unusedWidth * leftFraction;
    area.max.x -= unusedWidth * (1 - leftFraction);
    return area;
}

// Returns a height below the other toasts at which this toast covers the least important widgets. Heights near the
// usual one are preferred, and lower ones to higher ones.
float TipObj::FindFreeHeight() const {
    constexpr float DefaultY = 236, MaxY = 296, MinY = -184, Step = 20;
    float maxFreeY = MaxY;
    // Each toast that has a height pushes the limit one row down: one at 236 leaves at most 176
    // for the next.
    for (const TipObj* other : FindComponents<TipObj>())
        if (other->m_finalHeight) maxFreeY = std::min(maxFreeY, *other->m_finalHeight - RowHeight);
    // No row is left below the others, so the whole range is open again and only the penalties
    // keep this toast off them.
    if (maxFreeY < MinY) maxFreeY = MaxY;
    std::vector<std::pair<Ui::VisibleWidget::Area, float>> visibleAreas;
    for (const Ui::VisibleWidget& shown : Ui::VisibleWidgets()) {
        const bool coversScreen =
            shown.widget->size.x >= Screen::MinSize.x && shown.widget->gameObject->Get<ClickListener>();
        // Whatever was collected so far is taken to lie behind this widget, which relies on
        // back-to-front order. Clearing comes before the checks below, so a cover counts even if
        // its own importance is 0.
        if (coversScreen) visibleAreas.clear();
        const float importance = ContentImportanceOf(*shown.widget);
        if (!shown.widget->enabled || shown.alpha <= 0.1f || importance == 0) continue;
        const auto* toast = shown.widget->gameObject->FindInAncestors<TipObj>();
        // A toast without a settled height, such as this one, is left out, so that it doesn't
        // avoid itself.
        if (!toast || toast->m_finalHeight) visibleAreas.emplace_back(ContentArea(shown), importance);
    }
    const auto penaltyAt = [&](float height) {
        constexpr float PenaltyBelow = 5,
                        PenaltyAbove = 10;  // penalty per unit that the toast is below or above its usual height
        const glm::vec2 center(0, height), halfSize(background ? background->size.x / 2 : 0, RowHeight / 2);
        // At 216 this is 100, at 256 it is 200. Covering 100 by 20 units of a title costs 8000, so
        // a free place usually wins over a near one.
        float penalty = height > DefaultY ? (height - DefaultY) * PenaltyAbove : (DefaultY - height) * PenaltyBelow;
        for (const auto& [area, importance] : visibleAreas) {
            const glm::vec2 overlapSize = glm::min(area.max, center + halfSize) - glm::max(area.min, center - halfSize);
            if (overlapSize.x > 0 && overlapSize.y > 0) penalty += overlapSize.x * overlapSize.y * importance;
        }
        return penalty;
    };
    float bestY = std::min(DefaultY, maxFreeY), minPenalty = penaltyAt(bestY);
    // Tries 296, 276 and so on down to -184 if no other toast limits the range. Equal penalties
    // don't replace the first candidate, so the toast keeps its usual height unless another is
    // strictly better.
    for (float height = maxFreeY; height >= MinY; height -= Step) {
        const float penalty = penaltyAt(height);
        if (penalty >= minPenalty) continue;
        bestY = height;
        minPenalty = penalty;
    }
    return bestY;
}

void TipObj::ShowTip(const std::string& text, float duration, std::function<void(TipObj*)> endAction) {
    onShowEnd = std::move(endAction);
    label->text = text;
    // Comes before FindFreeHeight, which uses this width to work out what the toast covers.
    if (background) background->size.x = std::min(label->TextSize().x, label->size.x) + 60;
    // A height left from an earlier display would make the search treat this toast as an obstacle.
    m_finalHeight.reset();
    m_finalHeight = FindFreeHeight();
    gameObject->SetActive(true);
    // Entry 1 has to be the movement, which is the order in which the template fills the list. The
    // toast rises by one row to its final height.
    if (auto* moveTween = tweenList.size() > 1 ? dynamic_cast<TweenPosition*>(tweenList[1]) : nullptr) {
        moveTween->to = {0, *m_finalHeight, gameObject->localPosition.z};
        moveTween->from = moveTween->to - glm::vec3(0, RowHeight, 0);
    }
    for (Tween* tween : tweenList) tween->Restart();
    // A delay still pending from an earlier display would end this one too soon.
    StopAllRoutines();
    StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(duration, [this] { OnDisplayEnd(); }));
}

void TipObj::MoveToastsOffContent(const std::deque<TipObj*>& toasts) {
    // All heights are cleared before any is chosen again, so that toasts don't avoid places that
    // are about to be vacated. The oldest toast chooses first.
    std::vector<float> previousHeights;
    for (TipObj* toast : toasts)
        previousHeights.push_back(std::exchange(toast->m_finalHeight, std::nullopt).value_or(0));
    for (size_t i = 0; i < toasts.size(); ++i) {
        TipObj& toast = *toasts[i];
        toast.m_finalHeight = toast.FindFreeHeight();
        if (toast.m_finalHeight != previousHeights[i])
            TweenPosition::Begin(toast.gameObject, 0.3f, {0, *toast.m_finalHeight, toast.gameObject->localPosition.z});
    }
}

void TipObj::OnDisplayEnd() {
    if (onShowEnd) onShowEnd(this);
    for (Tween* tween : tweenList) tween->Reset();
    gameObject->SetActive(false);
}

void TipObj::CloseEarly() {
    // The pending delay would otherwise call OnDisplayEnd again and queue the toast twice, so that
    // two messages could end up sharing it.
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
    // A toast with the same text replaces the earlier one, so that repeated taps don't fill the screen.
    const auto sameToast = std::ranges::find(m_visibleToasts, text, [](const TipObj* tip) { return tip->label->text; });
    // Kept as a pointer, because closing a toast erases it from the deque and invalidates the
    // iterator.
    TipObj* earlierToast = sameToast == m_visibleToasts.end() ? nullptr : *sameToast;
    if (!earlierToast && m_visibleToasts.size() == MaxVisibleToasts) m_visibleToasts.front()->CloseEarly();
    TipObj* tip = nullptr;
    if (_tipQueue.empty()) {
        tip = GameFactory::CreateTipObj();
        if (!tip) return;
        tip->gameObject->SetParent(toasts->gameObject);
    } else {
        tip = _tipQueue.front();
        _tipQueue.pop_front();
    }
    // Closed only after another toast was obtained, so the earlier one stays on screen if none
    // could be created.
    if (earlierToast) earlierToast->CloseEarly();
    if (z != SimpleTip::KeepDepth) tip->gameObject->localPosition.z = z;
    m_visibleToasts.push_back(tip);
    constexpr float SecondsToNotice = 0.5f, CharactersPerSecond = 6;
    const auto length = static_cast<float>(Text::Length(Label::WithoutTags(text)));
    // Twelve characters need 0.5 + 12 / 6 = 2.5 seconds; a longer requested duration is kept. Tags
    // don't count as characters.
    duration = std::max(duration, SecondsToNotice + length / CharactersPerSecond);
    tip->ShowTip(text, duration, [this](TipObj* shown) { OnTipShowEnd(shown); });
}

void TipPool::MoveToastsOffContent() {
    TipPool* pool = m_instance.Get();
    if (!pool || pool->m_visibleToasts.empty()) return;
    constexpr float WindowFadeSeconds = 0.1f;  // seconds until the content of an opening window is visible
    // Starts the wait again if another call comes meanwhile. The display timers run on the toasts
    // themselves and go on.
    pool->StopAllRoutines();
    pool->StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(
        WindowFadeSeconds, [pool] { TipObj::MoveToastsOffContent(pool->m_visibleToasts); }));
}

void TipPool::OnTipShowEnd(TipObj* obj) {
    std::erase(m_visibleToasts, obj);
    _tipQueue.push_back(obj);
}

void TipPool::ShowMessage(const std::string& title, const std::string& content, bool openCharge,
                          std::function<void()> onConfirmAction) {
    if (!MessageBox) return;
    MessageBox->Show(title, content, std::move(onConfirmAction));
    // Show leaves the charge button as it was, so it has to be set for each message.
    MessageBox->ShowCharge(openCharge);
}

void MessageBox::ShowMessage(const std::string& title, const std::string& content, bool showCharge,
                             std::function<void()> onConfirmAction) {
    // Without a pool nothing is shown and the action doesn't run.
    if (TipPool* pool = TipPool::instance()) pool->ShowMessage(title, content, showCharge, std::move(onConfirmAction));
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

void MessageBox::ShowLastingMessage(const std::string& title, const std::string& content,
                                    std::function<void()> onConfirm) {
    TipPool* pool = TipPool::instance();
    if (pool && pool->MessageBox) pool->MessageBox->AddLastingMessage({title, content, std::move(onConfirm)});
}

// Any other message stays in front, since it answers what the player has just done.
void MessageBox::AddLastingMessage(Message message) {
    // A repeated message replaces the earlier one and moves to the end with its new callback, so
    // the player confirms it only once.
    std::erase_if(m_lastingMessages, [&](const Message& earlier) {
        return earlier.title == message.title && earlier.content == message.content;
    });
    m_lastingMessages.push_back(std::move(message));
    // Otherwise the message waits until Hide brings it up.
    if (m_isLastingShown || !gameObject->ActiveSelf()) ShowNewestLastingMessage();
}

void MessageBox::ShowNewestLastingMessage() {
    if (m_lastingMessages.empty()) return;
    const Message& message = m_lastingMessages.back();
    Show(message.title, message.content, [this] { ConfirmNewestLastingMessage(); });
    ShowCharge(false);
    // Has to follow Show, which clears the flag.
    m_isLastingShown = true;
}

void MessageBox::ConfirmNewestLastingMessage() {
    // The last entry is the one on screen, since a message added while a lasting one is open is
    // shown at once. It is removed before its callback runs, as that may add further messages to
    // the vector.
    const Message message = std::move(m_lastingMessages.back());
    m_lastingMessages.pop_back();
    if (message.onConfirm) message.onConfirm();
}

void MessageBox::Show(const std::string& title, const std::string& content, std::function<void()> onConfirmAction) {
    m_isLastingShown = false;
    _onConfirmAction = std::move(onConfirmAction);
    Title->text = title;
    Content->text = content;
    UIManager::BringToFront(panel);
    gameObject->SetActive(true);
    ImpatientTaps::OnWindowOpened();  // the next tap may still be meant for the message before
}

void MessageBox::Hide() {
    gameObject->SetActive(false);
    // Without the pause, the second half of a double tap would confirm the message that returns.
    constexpr float PauseSeconds = 0.2f;
    panel->StartRoutine(EngineUtils::DelayExcuteIgnoreTimeScale(PauseSeconds, [this] {
        // A message opened during the pause keeps the box; the lasting ones return after its own
        // Hide.
        if (!gameObject->ActiveSelf()) ShowNewestLastingMessage();
    }));
}

void MessageBox::ShowCharge(bool show) {
    JumpToCharge->SetActive(show);
}

void MessageBox::OnBtnClick() {
    // Hides the message box first, since the action may show it again.
    const std::function<void()> action = std::exchange(_onConfirmAction, nullptr);
    Hide();
    if (action) action();
}

void MessageBox::OnJumpToCharge() {
    // Outside the main scene the button only closes the message. The confirm action isn't run in
    // either case.
    if (Scenes::Current() == GameManager::MainSceneName) MainCityManager::Open(UIType::ChargeWindow);
    Hide();
}

static const Template<TipObj> tipObj("Prefabs/UI/TipObj", [](TipObj& toast, Layout& ui) {
    ui.Size(900, 52);
    ui.Stack(900, 52, [&] {
        toast.background = ui.Sprite(900, 52, Skin::Note);
        toast.label = ui.Label(24, 840, Theme::TextOnDark);
    });
    toast.gameObject->Add<Fade>();
    auto* appear = toast.gameObject->Add<TweenAlpha>();
    appear->from = 0;
    toast.tweenList = {appear, toast.gameObject->Add<TweenPosition>()};
});

static const Template<TipPool> tipPoolTemplate("Prefabs/UI/TipPool", [](TipPool& pool, Layout& ui) {
    ui.FullScreen();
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
    // ui.Panel returns only after the box inside it has been built, so the panel is assigned here.
    // Show and Hide both use it.
    pool.MessageBox->panel = panel;
    pool.toasts = ui.Panel(2000, {});
});
