/*
 * Checks the display above a fighter's head: floating numbers, health bar and the trail behind it.
 * The tests call the HUD directly, without a fight, and then let time pass, because numbers
 * expire, the trail follows late, and parts fade out where a face needs the space.
 */
#include "battle/ui/FighterUI.h"

#include <gmock/gmock.h>

#include "Game.h"
#include "app/GameFactory.h"
#include "battle/ui/MotionProgressBar.h"
#include "platform/sdl/Snapshot.h"
#include "platform/ui/ClearAreas.h"
#include "platform/ui/FloatingText.h"

using testing::ElementsAre;

namespace {

class FighterUITest : public Game {
protected:
    void SetUp() override { StartEmpty(); }
};

}  // namespace

TEST_F(FighterUITest, DamageNumbersDisappearWhileTheHealthBarStays) {
    FighterUI* hud = GameFactory::CreateFighterHUD(GameObject::Create("fighter"), 5, true, false);
    EXPECT_EQ(hud->hudUIObj->layer, 5);
    hud->UpdateHpBar(1000, 1000);
    hud->ShowHurt(700, 1000, 300, false, false);
    hud->ShowHurt(200, 1000, 500, true, false);
    // Three dodges in a row show a single text, and their damage of 0 adds no number.
    for (int i = 0; i < 3; ++i) hud->ShowHurt(200, 1000, 0, false, true);  // dodges
    EXPECT_THAT(hud->hudHurt->VisibleTexts(), ElementsAre("-300", "a-500"));
    EXPECT_THAT(hud->buffSprite->VisibleTexts(), ElementsAre("f"));
    // The numbers go away about 2 seconds after the last hit: still there at 1.9, gone at 2.2.
    Seconds(1.9f);
    EXPECT_TRUE(hud->hudUIObj->IsActive());
    Seconds(0.3f);
    EXPECT_FALSE(hud->hudUIObj->IsActive());
    EXPECT_TRUE(hud->hpObj->IsActive());
    hud->ShowHeal(300, 1000, 100, false);
    // A later heal has to switch the hidden part on again.
    EXPECT_TRUE(hud->hudUIObj->IsActive());
    EXPECT_FLOAT_EQ(hud->hpBar->Target(), 0.3f);
}

TEST_F(FighterUITest, HealthBarAndNumbersMakeWayForFaces) {
    const FighterUI* hud = GameFactory::CreateFighterHUD(GameObject::Create("fighter"), 5, true, false);
    const glm::vec2 barPosition = hud->hpBar->gameObject->Position(),
                    numberPosition = hud->hudHurt->gameObject->Position();
    // Announces the face anew for each of the 15 frames and paints in between, a quarter of a
    // second in all, so that the HUD has time to react.
    const auto showFaceAt = [&](glm::vec2 position) {
        for (int i = 0; i < 15; ++i) {
            ClearAreas::Add({position, 30});
            Snapshot().Paint([&](Painter& painter) { hud->hudHurt->Draw(painter); });
            Seconds(1 / 60.0f);
        }
    };
    showFaceAt(barPosition);
    EXPECT_FALSE(hud->hpBar->IsActive());
    // 60 units away the bar is no longer covered and must come back.
    showFaceAt(barPosition - glm::vec2(0, 60));
    EXPECT_TRUE(hud->hpBar->IsActive());

    // The numbers sit in a part that has to be active before they can show.
    hud->hudUIObj->SetActive(true);
    hud->hudHurt->Add("-300");
    showFaceAt(numberPosition - glm::vec2(0, 60));
    EXPECT_THAT(hud->hudHurt->VisibleTexts(), ElementsAre("-300"));
    showFaceAt(numberPosition + glm::vec2(0, 30));
    EXPECT_TRUE(hud->hudHurt->VisibleTexts().empty());
}

TEST_F(FighterUITest, TrailingHealthBarFollowsTheCurrentHealth) {
    auto* bar = GameObject::CreateWith<MotionProgressBar>("bar");
    bar->UpdateProgress(10, 10);
    bar->UpdateProgress(6, 10);
    EXPECT_FLOAT_EQ(bar->Target(), 0.6f);
    Seconds(0.2f);
    // The bar itself drops at once, but the trail still stands at full health after 0.2 seconds.
    EXPECT_FLOAT_EQ(bar->TrailFraction(), 1);
    // A second hit while the trail is waiting: it has to end at the newest value, 0.5, and not at
    // 0.6.
    bar->UpdateProgress(5, 10);
    Seconds(1.5f);
    EXPECT_NEAR(bar->TrailFraction(), 0.5f, 0.02f);
    // A maximum of 0 must give an empty bar and not the result of 0 / 0.
    bar->UpdateProgress(0, 0);
    EXPECT_EQ(bar->Target(), 0);
}
