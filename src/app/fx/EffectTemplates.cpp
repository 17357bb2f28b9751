#include <algorithm>
#include <optional>

#include "app/GameFactory.h"
#include "app/fx/DrawAdjusters.h"
#include "app/fx/EffectController.h"
#include "app/fx/EffectParts.h"
#include "app/fx/EffectPool.h"
#include "app/fx/MoveInLine.h"
#include "battle/flow/BattleSceneConfig.h"
#include "platform/field/Landscape.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Collisions.h"
#include "skills/ColliderObj.h"
#include "skills/FlyToFighter.h"

// An effect's name consists of its use and its material: "hitFire", "areaIce", "buffGuard", "flyArrow", "waveWater".
// The use defines times and shape, the material colour and sound. What helps a fighter rises around him; what hurts him
// spreads on the ground, splashes or sinks. "cast" effects are shown at the caster, "hit" effects at the target.
// Effects that the code refers to by name are defined by such a pair as well, and some buffs have a shape of their own,
// so that players can tell them apart.
namespace {

using Look = Particles::Look;

// The first part of an effect's name, such as "hit", with the properties that it defines: times in seconds, sizes in
// metres. An effect with a length of -1 plays until it is stopped.
struct EffectUse {
    std::string_view name;
    float actTime, duration;
    Look look;
    float size;
    float speed = 0;
    bool followsTarget = false;
};
constexpr EffectUse EffectUses[] = {
    {"cast", 0.3f, 0.7f, Look::Gather, 2.4f},      {"hit", 0.1f, 0.5f, Look::Spatter, 1.8f},
    {"blow", 0.1f, 0.5f, Look::Spatter, 1.8f},     {"area", 0.3f, 1.0f, Look::Eruption, 6.0f},
    {"buff", 0.2f, -1, Look::Rise, 2.4f, 0, true}, {"fly", 0, -1, Look::Splash, 0.8f, 20},
    {"wave", 0.2f, 1.0f, Look::Dust, 3.0f, 18},    {"flood", 0.2f, 1.6f, Look::Flames, 10.0f, 18},
    {"fall", 0.4f, 1.0f, Look::Comet, 5.0f},
};

struct EffectMaterial {
    std::string_view name;
    Color color;
    const char* sound = "";
    std::optional<Look> areaLook = {};  // look of "area" effects of this material, if it has one of its own
    std::optional<Look> buffLook = {};  // the same for the "buff" effects
};
constexpr Color Fire = Color::Bytes(196, 74, 32), Ice = Color::Bytes(92, 136, 176), Dark = Color::Bytes(78, 58, 98),
                Thunder = Color::Bytes(124, 96, 180), Wind = Color::Bytes(116, 150, 132),
                Earth = Color::Bytes(140, 104, 66), Poison = Color::Bytes(92, 128, 50),
                Rose = Color::Bytes(190, 84, 112);
constexpr EffectMaterial EffectMaterials[] = {
    {"Arrow", Ink::Black, "skillBow"},
    {"Aura", Ink::Gold},
    {"Blade", Ink::Black, "skillBlade"},
    {"Break", Earth, "skillBlade", {}, Look::Sink},
    {"Charm", Rose},
    {"Dark", Dark, "skillDark", {}, Look::Sink},
    {"Dash", Ink::Red},
    {"Earth", Earth, "skillEarth"},
    {"Fire", Fire, "skillFire"},
    {"Guard", Earth, "", Look::Rise},
    {"Ice", Ice, "skillFrost"},
    {"Leaf", Ink::Jade, "skillHeal", Look::Rise},
    {"Light", Ink::Gold, "", Look::Rise},
    {"Poison", Poison, "", {}, Look::Sink},
    {"Power", Ink::Red, "", Look::Rise},
    {"Prison", Ink::Black},
    {"Ray", Ink::Gold, "", Look::Beam},
    {"Shield", Ink::Indigo},
    {"Silence", Ink::Red},
    {"Silk", Rose},
    {"Slash", Ink::Black, "skillBlade", Look::Sweep},
    {"Song", Ink::Jade, "", Look::Stream},
    {"Spirit", Ink::Indigo},
    {"Star", Ink::Gold, "skillFrost"},
    {"Summon", Ink::Indigo, "", Look::Rise},
    {"Taunt", Ink::Red, "", Look::Shout},
    {"Thunder", Thunder, "skillThunder"},
    {"Water", Ice, "skillFrost"},
    {"Wind", Wind, "skillWind"},
};

struct NamedEffect {
    std::string_view name;
    std::string_view useAndMaterialName;
    std::optional<Look> look = {};
};
constexpr NamedEffect NamedEffects[] = {
    {EffectPool::NullEffect, "hitWind"},
    {"AmbushSummon", "areaSummon"},
    {"HitEffect", "blowSlash"},
    {"healEffect", "hitLeaf"},
    {"castHighLight", "buffLight"},
    {"MarkArrow", "buffPower", Look::Arrow},
    {"dust", "buffEarth", Look::Dust},
    {"flyPearl", "flyStar", Look::Pearl},
    {"stun", "buffStar", Look::Stars},
    {"transformToGod1", "areaLight"},
    {"LordSkillEffectScene", "areaStar", Look::Burst},
    {"GetHero1", "buffLight", Look::Rings},
    {"GetHero2", "buffLight", Look::Rings},
    {"GetHero3", "buffLight", Look::Rings},
    {"GetHero4", "buffLight", Look::Rings},
    {"dianqiu1", "buffThunder", Look::Ball},
    {"dianqiu2", "buffThunder", Look::Ball},
    {"dianqiu3", "buffThunder", Look::Ball},
    {"xuli1", "buffPower", Look::Ball},
    {"xuli2", "buffPower", Look::Ball},
    {"xuli3", "buffPower", Look::Ball},
    {"wudidun", "buffLight", Look::Shell},
    {"wumianDun", "buffGuard", Look::Shell},
    {"momianDun", "buffShield", Look::Shell},
    {"silenceDebuff", "buffSilence", Look::Paper},
    {"buffSilence", "buffSilence", Look::Paper},
    {"buffPrison", "buffPrison", Look::Bars},
    {"buffIce", "buffIce", Look::Block},
    {"buffGuard", "buffGuard", Look::Shell},
    {"buffShield", "buffShield", Look::Shell},
};

template <class Entry, size_t Count>
const Entry* FindByName(const Entry (&list)[Count], std::string_view name) {
    const auto found = std::find_if(list, list + Count, [&](const Entry& entry) { return entry.name == name; });
    return found == list + Count ? nullptr : found;
}

Particles* AddParticles(GameObject* parent, Look look, Color color, float size, float duration) {
    auto* particles = GameObject::CreateWith<Particles>("look", parent);
    particles->look = look;
    particles->color = color;
    particles->size = size;
    particles->isLooping = duration <= 0;
    particles->length = duration > 0 ? duration : 1;
    return particles;
}

void BuildEffect(GameObject& root, const EffectUse& use, const EffectMaterial& material, std::string_view name,
                 std::optional<Look> ownLook) {
    auto* effect = root.Add<EffectController>();
    effect->actTime = use.actTime;
    effect->durationTime = use.duration;
    effect->changeParent = use.followsTarget || material.name == "Dash";
    effect->mountPoint = GameObject::Create("mountPoint", &root);
    effect->mountPoint->localPosition = {0, 1.5f, 0};
    // These effects play while the game is paused, or in a window, so they ignore the time scale.
    const bool isNewHero = name.starts_with("GetHero");
    effect->IgnoreTimeScale = name == "LordSkillEffectScene" || name == "MarkArrow" || isNewHero;
    if (isNewHero) effect->actTime = 1.1f;  // seconds until the new hero has come forward

    const bool isNormalAttack =
        use.name == "blow";  // normal attacks have the sound of their weapon, so the effect has none
    const bool isHit = isNormalAttack || use.name == "hit", isArea = use.name == "area";
    Look look = use.look;
    if (ownLook)
        look = *ownLook;
    else if (isArea && material.areaLook)
        look = *material.areaLook;
    else if (use.name == "buff" && material.buffLook)
        look = *material.buffLook;
    else if (use.name == "hit" && material.name == "Leaf")  // a heal; the blow of a staff spatters
        look = Look::Rise;
    else if (isHit && (material.name == "Slash" || material.name == "Blade"))
        look = Look::Slash;
    Particles* particles =
        AddParticles(&root, look, material.color, look == Look::Arrow ? 1.4f : use.size, use.duration);
    if (look == Look::Burst) particles->gameObject->localPosition.y = 1.4f;  // at chest height, not on the ground
    // The effects "dianqiu1" to "dianqiu3" can be visible together: their balls are placed side by side, so that the
    // player can count them.
    if (look == Look::Ball) particles->gameObject->localPosition.z = 0.6f * static_cast<float>(name.back() - '2');
    const bool falls = use.name == "fall";
    if (falls) root.Add<EndWithFight>();
    if (use.followsTarget || falls) {
        auto* fadingEffect = root.Add<XEffect_Effect>();
        fadingEffect->fadingObject = particles->gameObject;
        fadingEffect->fadeOutTime = 0.3f;
    } else {
        root.Add<ParticleEffect>()->target = particles;
    }
    // Most effects have a name that begins with their use ("hitFire"). Those with any other name are always shown
    // together with another sound, so they have none of their own. An arrow sounds when it is shot.
    const bool isArrowHit = isHit && material.name == "Arrow";
    if (*material.sound && !isNormalAttack && !isArrowHit && name.starts_with(use.name))
        root.Add<SoundEffect>()->audioClip = material.sound;
    if (look == Look::Beam || look == Look::Stream) {
        auto* beamStretch = root.Add<StretchParticle>();
        beamStretch->targetList = {particles};
        if (material.name == "Ray") beamStretch->unit = 5;  // a ray is five times as long with the same stretch factor
    } else if (isArea) {
        const bool isOnGround = look == Look::Eruption || look == Look::Sweep;
        auto* groundEffect = root.Add<GroundEffect>();
        groundEffect->target =
            isOnGround ? particles : AddParticles(&root, Look::Rings, material.color, use.size, use.duration);
        groundEffect->defaultDiameter = use.size;
    }
    if (falls) {  // an object falls on the target, which is hit at the impact
        particles->length = use.actTime;
        AddParticles(particles->gameObject, Look::Eruption, Fire, use.size, use.duration - use.actTime)->startDelay =
            use.actTime;
    }
    if (use.name == "fly") {
        auto* trail = root.Add<InkTrail>();
        trail->color = material.color;
        trail->drawOrder = -1;  // behind the bodies
        // Slow enough to be seen on the short way to the nearest enemy.
        constexpr float PearlSpeed = 14;
        root.Add<FlyToFighter>()->flySpeed = look == Look::Pearl ? PearlSpeed : use.speed;
    }
    if (use.name == "wave" || use.name == "flood") {
        auto* collider = root.Add<Collider>();
        collider->center = {0, 1, 0};
        collider->radius = 0.6f * use.size;
        collider->isTrigger = true;
        collider->isPickable = false;
        root.Add<ColliderObj>();
        if (material.name == "Dash") {
            effect->durationTime = -1;  // the effect has no time limit: it lasts as long as the fighter's dash
            particles->isLooping = true;
        } else {
            root.Add<MoveInLine>()->MoveSpeed = use.speed;
        }
    }
}

// Adds a camera that shows only the lord and the scenery, from the same side as the battle camera. Without the scenery
// the screen would flash at each cast. The effect doesn't end by itself: the lord's skill removes it.
void AddLordCamera(GameObject& root) {
    root.Get<EffectController>()->autoHide = false;
    auto* camera = GameObject::CreateWith<Camera>("camera", &root);
    camera->layerMask = 1u << BattleLayer::CloseUp | 1u << BattleScenery::Layer;
    camera->gameObject->localPosition = {14.5f, 3.2f, 0};
    camera->gameObject->LookAt({0, 1.6f, 0});
    root.SetLayerRecursively(BattleLayer::CloseUp);
}

Templates::Builder FindEffectBuilder(std::string_view name) {
    const NamedEffect* namedEffect = FindByName(NamedEffects, name);
    const std::string_view useAndMaterialName = namedEffect ? namedEffect->useAndMaterialName : name;
    for (const EffectUse& use : EffectUses) {
        if (!useAndMaterialName.starts_with(use.name)) continue;
        const EffectMaterial* material = FindByName(EffectMaterials, useAndMaterialName.substr(use.name.size()));
        if (!material) return {};
        return [&use, material, own = std::string(name),
                look = namedEffect ? namedEffect->look : std::nullopt](GameObject& root) {
            BuildEffect(root, use, *material, own, look);
            if (own == "LordSkillEffectScene") AddLordCamera(root);
        };
    }
    return {};
}

}  // namespace

static const TemplateFamily effectTemplates(GameFactory::EffectFolder, FindEffectBuilder);
