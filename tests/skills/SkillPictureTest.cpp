/*
 * Stages a small fight for each chosen skill, casts it and saves what the camera sees. SetUpCamera
 * has to run first; Draw then goes through Set, Cast and the pictures for one id at a time. A
 * skill with a cut-in yields three pictures, the others one.
 */
#include "config/ConfigManager.h"
#include "config/skills/SkillConfig.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Time.h"
#include "skills/BaseSkill.h"
#include "skills/SkillBattle.h"
#include "skills/lord/CastCutIn.h"

// Saves a picture of each skill at the moment when it takes effect, with its parameters from the tables:
//
//     PICTURES=/tmp/skills build/test/tests --gtest_filter='*SkillPictures*' --gtest_also_run_disabled_tests
//
// SKILLS="1 15 43" selects skills; EVENTS="enemy1 burns me 100" adds events before each picture.
class SkillPictures : public SkillBattle {
protected:
    void SetUpCamera() {
        auto* camera = GameObject::CreateWith<Camera>("camera");
        camera->gameObject->localPosition = {24, 6.5f, 3};
        camera->gameObject->LookAt({0, 2.8f, 3});
        Scenes::Add("BattleBg1");
    }
    void Draw(int id) {
        const SkillConfig* row = ConfigManager::skillData.GetDataByID(id);
        if (!row) return;
        std::string parameters;
        for (const char letter : std::string("ABCDEFGHI"))
            parameters += letter + std::to_string(*row->FindValue(std::string(1, letter))) + " ";
        Set({.skill = id,
             .parameters = parameters,
             .field = "me power_magical=50 hp=700, friend -3 hp=500, friend -6 ranged hp=600, "
                      "enemy 4, enemy 8 hp=600, enemy 11 ranged"});
        const std::string name = std::to_string(id) + "-" + row->name;
        // The result is ignored, so a skill that can't be cast still gets its final picture.
        Cast();
        // The three frames run before the check, so a cut-in that begins shortly after the cast is
        // noticed.
        if (Frames(3); CastCutIn::IsAnyRunning()) {
            RealTime(0.5f);
            SavePicture(name + "-choice");
            while (Time::Scale() != 0 && CastCutIn::IsAnyRunning()) Frames();
            // Real time is needed here, as the loop above usually ends with the game paused.
            RealTime(0.6f);
            SavePicture(name + "-scene");
            while (CastCutIn::IsAnyRunning()) Frames();
            RealTime(0.3f);
        } else {
            RealTime(1.0f);
        }
        if (const char* events = std::getenv("EVENTS")) {
            Happen(events);
            RealTime(0.35f);
        }
        SavePicture(name);
    }
};

TEST_F(SkillPictures, DISABLED_SavePicturesOfAllSkills) {
    SetUpCamera();
    const char* chosen = std::getenv("SKILLS");
    // Draw skips ids without a row. The spaces around the list and the id keep 1 from matching 15.
    for (int id = 1; id <= 1004; ++id)
        if (!chosen || (" " + std::string(chosen) + " ").find(" " + std::to_string(id) + " ") != std::string::npos)
            Draw(id);
}
