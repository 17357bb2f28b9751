#pragma once

#include <string>
#include <string_view>

#include "platform/scene/Template.h"

class AwardObj;
class BagItem;
class BattleLootItem;
class ChapterUI;
class DisplayFighter;
class DisplayLord;
class EffectController;
class Fighter;
class FighterAwardSlot;
class FighterInfoItem;
class FighterUI;
class FighterView;
class GameManager;
class GuideView;
class HorseView;
class ItemAwardSlot;
class Lord;
class LordLvUpWindow;
class MagicManager;
class MailItemView;
class MineBattleMailView;
class MineRewardMailView;
class ProduceFromItem;
class Projectile;
class ShopItemView;
class SkillUI;
class Sprite;
class TargetChooser;
class TipObj;
class UseExpItem;
enum class BattleLootType;

// Template paths, and a creator function for each kind of object. Every call creates a new object; caching is left to
// pools and to the window cache. A creator is defined in the file of the class that it creates.
struct GameFactory {
    static constexpr const char* UIFolder = "Prefabs/UI/";
    static constexpr const char* ProjectilePrefix = "Prefabs/Projectile/Projectile";
    static constexpr const char* EffectFolder = "Prefabs/Effect/";
    static constexpr const char* FighterFolder = "Prefabs/Fighter/";
    static constexpr const char* LordFolder = "Prefabs/Lord/";
    static constexpr const char* LordNamePattern = "Lord{0:D}Stage{1:D}";  // arguments: lord type id and stage
    static constexpr const char* HorseFolder = "Prefabs/Horse/";
    static constexpr const char* HorseNamePattern = "Horse{0:D}";
    static constexpr const char* TransformGodFolder = "Prefabs/TransformGod/";
    static constexpr const char* DisplayFighterFolder = "Prefabs/DisplayFighter/";
    static constexpr const char* DisplayLordFolder = "Prefabs/DisplayLord/";
    static constexpr const char* GuideFolder = "Prefabs/Guide/";
    static constexpr const char* SkillToolFolder = "Prefabs/SkillTool/";

    template <class T>
    static T* CreateFromTemplate(std::string_view path) {
        return Templates::Create<T>(path);
    }
    template <class T>
    static T* CreateUIOBJ(std::string_view name) {
        return Templates::Create<T>(UIFolder + std::string(name));
    }
    template <class T>
    static T* CreateScriptObj() {
        return GameObject::CreateWith<T>("New Object");
    }
    // Creates an object from the template with this name, or from the folder's placeholder if the template is missing.
    // If errorPrefix isn't empty, it is logged with the name of the missing template, such as
    // "无法加载武将预制件，PrefabName:".
    static GameObject* CreateObjectOrPlaceholder(const std::string& folder, const std::string& name,
                                                 const std::string& placeholder, std::string_view errorPrefix = {});
    static void InitWithParentTransform(GameObject* child, GameObject* parent);

    // Create fighters, lords, horses, projectiles and effects. A missing template is replaced by the placeholder.
    static Projectile* CreateProjectile(int typeID);
    static EffectController* CreateEffect(const std::string& effectName);
    static Fighter* CreateFighter(const std::string& name);
    static Lord* CreateLord(int lordId, int lordStage, int horseId);
    static HorseView* CreateHorse(int horseId);
    static DisplayFighter* CreateUIDisplayFighter(const std::string& name);
    static DisplayLord* CreateUiDisplayLord(int typeId, int stage);
    static FighterView* CreateGodView(const std::string& name);

    // Create parts of the battle interface.
    static FighterUI* CreateFighterHUD(GameObject* followTarget, int layer, bool isFriend, bool isLord);
    static SkillUI* CreateSkillUI(GameObject* parent, bool isLord, const std::string& profix);
    static MagicManager* CreateMagicManager(GameObject* parent, bool isVisible);
    static GameObject* CreateCostMana();
    static BattleLootItem* CreateLootItem(BattleLootType type);
    static GameObject* CreateLootUIObj(BattleLootType type);
    static TargetChooser* CreateTargetChooseCircle();

    // Create the root object, toasts, windows and list entries.
    static GameManager* CreateGameManager();
    static TipObj* CreateTipObj();
    static ChapterUI* CreateChapterUI(int chapterID);
    static GuideView* CreateGuideView(const std::string& name);
    static FighterInfoItem* CreateFighterInfoItem();
    static BagItem* CreateBagItem();
    static FighterAwardSlot* CreateFighterAwardSlot();
    static ItemAwardSlot* CreateItemAwardSlot();
    static ProduceFromItem* CreateProduceFromItem();
    static ShopItemView* CreateShopItemView();
    static AwardObj* CreateMailAward();
    static MailItemView* CreateMailItemView();
    static MineBattleMailView* CreateMineBattleMailItemView();
    static MineRewardMailView* CreateMineRewardMailView();
    static LordLvUpWindow* CreateLordLvUpWindow();
    static UseExpItem* CreateExpItem();
    static Sprite* CreateUISprite();
};
