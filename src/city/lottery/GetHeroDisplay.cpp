/*
 * Presents one drawn hero at a time and reports back once the player confirms. Build lays out the
 * widgets and Init links the button; after that, Show fills in the texts and flags, and
 * PlayEntrance opens the gate, restarts the tweens and creates the model and its effect. The end
 * of the effect leads to OnEffectEnd, which brings in the texts and the button. OnConfirm then
 * hides everything and runs the callback that Show stored.
 */
#include "city/lottery/GetHeroDisplay.h"

#include <array>

#include "app/GameFactory.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectPool.h"
#include "app/texts/IconData.h"
#include "app/texts/TextManger.h"
#include "city/lottery/scenery/HallGate.h"
#include "config/ConfigManager.h"
#include "config/fighters/FighterConfig.h"
#include "config/fighters/FighterGrowth.h"
#include "platform/base/Format.h"
#include "platform/ui/Fade.h"
#include "platform/ui/HarmlessArea.h"
#include "player/DisplayFighter.h"

namespace {

struct CountryFlag {
    const char* flagText;
    Color flagColor;
};
CountryFlag GetCountryFlag(const FighterConfig& config) {
    switch (config.country) {
        case FighterCountry::Wei: return {"魏", Ink::Indigo};
        case FighterCountry::Shu: return {"蜀", Ink::Red};
        case FighterCountry::Wu: return {"吴", Ink::Jade};
        // Leaves the switch for the return below, which also serves any value outside the enum, so
        // that every hero gets a flag.
        case FighterCountry::Qun: break;
    }
    return {"群", Color::Bytes(92, 70, 58)};
}

// The last two clauses of a hero's description, one per line.
std::string ExtractQuote(const std::string& desc) {
    // "甲，乙，丙。" gives "乙" and "丙" on two lines, "甲。" gives just "甲", and an empty text stays empty.
    constexpr std::string_view Comma = "，", FullStop = "。";
    std::vector<std::string> clauses(1);
    for (size_t i = 0; i < desc.size();) {
        const std::string_view remainingText = std::string_view(desc).substr(i);
        if (remainingText.starts_with(Comma) || remainingText.starts_with(FullStop)) {
            // Starts a new clause only if the current one has text, so marks in a row don't
            // produce empty lines.
            if (!clauses.back().empty()) clauses.emplace_back();
            // Holds for both marks, since each takes three bytes in UTF-8.
            i += Comma.size();
        } else {
            // Copies single bytes. A longer character is put together over several rounds, and in
            // UTF-8 a mark can't match in the middle of one.
            clauses.back() += desc[i++];
        }
    }
    // A description that ends with a mark leaves an empty clause behind, which would otherwise
    // count as the last one.
    if (clauses.back().empty()) clauses.pop_back();
    if (clauses.size() < 2) return clauses.empty() ? "" : clauses.back();
    return clauses[clauses.size() - 2] + "\n" + clauses.back();
}

constexpr float EntranceSeconds = 0.7f;
constexpr std::array FlagAngles{14.0f, -14.0f, 50.0f, -50.0f};  // angles of the flags in degrees

}  // namespace

// Must run after Build and before the first Show; without the click handler the player could not
// leave the view.
void GetHeroDisplay::Init() {
    OnClick(confirmBtn, {this, &GetHeroDisplay::OnConfirm});
    Hide();
}

void GetHeroDisplay::Show(int fighterID, bool isRepeat, Handler<> onConfirm) {
    const FighterConfig* config = ConfigManager::fighterConfig.GetConfigByID(fighterID);
    // A hero who isn't in the table is skipped: the callback runs at once, so that the caller's
    // sequence goes on as if the player had confirmed.
    if (!config) {
        onConfirm();
        return;
    }
    // Removes the model and effect of the hero before, in case he is still displayed. His
    // callback, if still waiting, is replaced below without being called.
    Hide();
    onConfirmBtn = std::move(onConfirm);
    const FighterStarConfig* star = ConfigManager::starData.GetConfigByID(config->initStar);
    repeatLb->gameObject->SetActive(isRepeat);
    repeatLb->text = Format(TextManger::RepeatFighter, config->initStar, star ? star->fighter2SoulStone : 0);
    RareSp->name = IconData::GetRareIcon(config->rare);
    starObj->ShowCurStar(config->initStar);
    const CountryFlag country = GetCountryFlag(*config);
    nameLb->text = config->name;
    quoteLb->text = ExtractQuote(config->desc);
    quoteLb->sealText = country.flagText;
    quoteLb->sealColor = country.flagColor;
    for (size_t i = 0; i < flags.size(); ++i) {
        // Only the two inner flags, at 14 and -14 degrees, carry the country's character; the
        // outer two are plain.
        flags[i]->text = i < 2 ? country.flagText : "";
        flags[i]->color = country.flagColor;
    }
    gameObject->SetActive(true);
    PlayEntrance(*config);
}

void GetHeroDisplay::PlayEntrance(const FighterConfig& config) {
    gate->Open(EntranceSeconds);
    for (Tween* tween : gameObject->FindAllInSubtree<Tween>()) tween->Restart();
    newFighter = GameFactory::CreateUIDisplayFighter(config.prefabName);
    GameFactory::InitWithParentTransform(newFighter->gameObject, FighterPos);
    newFighter->ShowWin(true);
    // A country with the value 2 gets the effect "GetHero2", so each country needs an effect of
    // its own under that name.
    getHeroEffect = EffectPool::GetEffect(effectPrefix + std::to_string(static_cast<int>(config.country)));
    GameFactory::InitWithParentTransform(getHeroEffect->gameObject, FighterPos);
    getHeroEffect->ShowAt(FighterPos, {}, [this] { OnEffectEnd(); });
}

void GetHeroDisplay::OnEffectEnd() {
    if (newFighter) newFighter->ShowWin(false);
    // Hide switched this object off, so it has to be activated before its tween starts over.
    uiTween->gameObject->SetActive(true);
    uiTween->Restart();
}

void GetHeroDisplay::OnConfirm() {
    Fade::FadeChange(gameObject);
    Hide();
    // The handler is taken out before it runs. It may therefore call Show for the next hero, whose
    // handler is kept, and a second tap finds nothing to run. Hide has to come first, or it would
    // remove that next hero.
    if (const Handler<> onConfirmed = std::exchange(onConfirmBtn, nullptr)) onConfirmed();
}

// Can be called when no hero is shown, since model and effect are checked first. The model is
// destroyed, while the effect goes back to its pool.
void GetHeroDisplay::Hide() {
    uiTween->Reset();
    uiTween->gameObject->SetActive(false);
    if (newFighter) Destroy(newFighter->gameObject);
    if (getHeroEffect) getHeroEffect->StopAndReturn();
    newFighter = nullptr;
    getHeroEffect = nullptr;
    gameObject->SetActive(false);
}

GetHeroDisplay* GetHeroDisplay::Build(Layout& ui, HallGate* gate) {
    constexpr float FlagHeight = 330,
                    PivotToFlag = 92;  // height of a flag, and its distance from the point it turns around
    GetHeroDisplay* display = nullptr;
    ui.Stack(2, 2, [&] {
        display = ui.Here()->Add<GetHeroDisplay>();
        display->gate = gate;
        ui.At(0, -106, [&] {
            display->heroAndFlagsObj = ui.Stack(290, 290, [&] {
                // Draws the outer flags first, so that they are behind the inner ones.
                for (size_t i = FlagAngles.size(); i-- > 0;) {
                    const float side = FlagAngles[i] > 0 ? -1.0f : 1.0f;
                    ui.At(0, 0, [&] {
                        GameObject* flagPivot = ui.Stack(2, 2, [&] {
                            // The flag's centre lies 92 + 165 = 257 above the pivot, so turning
                            // the small pivot swings the whole flag out like a fan.
                            ui.At(side * FlagHeight * Flag::PoleToCenter, PivotToFlag + FlagHeight / 2, [&] {
                                Flag* flag = ui.Flag("", FlagHeight);
                                flag->kind = Flag::Kind::General;
                                flag->isMirrored = side < 0;
                                // The loop runs backwards, so inserting at the front makes
                                // flags[i] the one with FlagAngles[i]; Show relies on this to find
                                // the inner flags.
                                display->flags.insert(display->flags.begin(), flag);
                            });
                        });
                        auto* unfoldTween = flagPivot->Add<TweenRotation>();
                        unfoldTween->to = {0, 0, FlagAngles[i]};
                        // Starts after 0.42 s and ends at 0.82 s, shortly after the hero has
                        // reached his full size at 0.7 s.
                        unfoldTween->delay = EntranceSeconds * 0.6f;
                        unfoldTween->seconds = 0.4f;
                        unfoldTween->ease = Tween::Ease::Overshoot;
                    });
                }
                ui.Stack(290, 290, [&] {
                    display->FighterPos = GameObject::Create("FighterPos", ui.Here());
                    display->FighterPos->localPosition = {0.1f, -2.2f, 0};  // in metres
                    display->FighterPos->localScale = glm::vec3(2.05f);
                });
            });
            auto* growTween = display->heroAndFlagsObj->Add<TweenScale>();
            growTween->from = glm::vec3(0.24f);
            growTween->seconds = EntranceSeconds;
            growTween->ease = Tween::Ease::InOut;
            // Not a Fade, which would show the closed gate above the opening doors.
            auto* appearTween = display->heroAndFlagsObj->Add<TweenAlpha>();
            appearTween->from = 0;
            // That is 0.175 s, a quarter of the swing; doors that were shut are then 1 - 0.75 *
            // 0.75 = 0.44 open.
            appearTween->delay = EntranceSeconds * 0.25f;  // the hero would stand in front of the closed doors
            appearTween->seconds = Fade::DefaultSeconds;
            auto* moveDownTween = display->heroAndFlagsObj->Add<TweenPosition>();
            moveDownTween->from = {0, 80, 0};
            moveDownTween->seconds = EntranceSeconds;
            moveDownTween->ease = Tween::Ease::InOut;
        });
        // The texts and the button have a parent apart from the hero, so that they can stay hidden
        // during his entrance and fade in together.
        ui.Stack(2, 2, [&] {
            display->uiTween = ui.Here()->Add<TweenAlpha>();
            display->uiTween->from = 0;
            display->uiTween->seconds = 0.35f;
            ui.At(490, 178, [&] { display->nameLb = ui.VerticalText(128, 300, Theme::TextOnDark); });
            ui.At(490, -42, [&] {
                ui.Row({.gap = 14}, [&] {
                    display->RareSp = ui.Sprite(52, 52);
                    display->starObj = ui.Stars<StarObj>(3, 42);
                });
            });
            ui.At(-490, 86, [&] { display->quoteLb = ui.VerticalText(46, 400, Theme::TextOnDark); });
            ui.At(-440, -250, [&] {
                display->repeatLb = ui.Paragraph(20, 380, 90);
                display->repeatLb->color = Theme::TextOnDark;
            });
            ui.At(490, -290, [&] {
                display->confirmBtn = ui.Button("收入麾下", 230, 70);
                ui.Name("HeroConfirmBtn");
                display->confirmBtn->Add<HarmlessArea>();
            });
        });
    });
    return display;
}
