#include <gtest/gtest.h>

#include <cstdlib>

#include "platform/sdl/Snapshot.h"
#include "platform/ui/Painter.h"
#include "platform/ui/TemplateCheck.h"
#include "platform/ui/Ui.h"

// Everything of the interface that can be built looks right: no text leaves its place, no two buttons cover each other.
// To see it all, name a folder for the pictures: PICTURES=/tmp build/test/tests --gtest_filter='Templates.*'
TEST(Templates, LookRight) {
    UIRoot* root = UIRoot::Create();
    const char* folder = std::getenv("PICTURES");
    for (const std::string& path : Templates::All()) {
        if (!path.starts_with("Prefabs/UI/")) continue;
        for (const std::string& fault : CheckTemplate(path)) ADD_FAILURE() << path << ": " << fault;
        GameObject* object = Templates::Create(path, root->gameObject);
        ShowWhole(object);
        for (Label* label : object->GetAllBelow<Label>()) {
            if (label->text.empty()) label->text = "文字";
        }
        for (Sprite* sprite : object->GetAllBelow<Sprite>()) {
            if (sprite->name.empty()) sprite->name = "图";
        }
        const auto draw = [](Painter& painter) {
            painter.Box({0, 0}, {UIRoot::Width, UIRoot::Height}, 0, Ink::Paper);
            Ui::Draw(painter);
        };
        if (folder) {
            EXPECT_TRUE(Snapshot::Save(folder + path.substr(path.rfind('/')) + ".png", draw));
        } else {
            Snapshot(320, 180).Paint(draw);
        }
        Destroy(object);
    }
    World::Quit();
}
