#pragma once
#include <string>
#include <string_view>
#include <vector>

struct GuideInfo;

// The condition under which a tutorial step with this target makes sense. Steps whose condition is false are skipped.
//
//     static const GuideCondition draw("FreeDiamondDraw", [](const GuideCondition::GuidePath&) { return ...; });
class GuideCondition {
public:
    using Steps = std::vector<const GuideInfo*>;

    // The tutorial steps that lead to a target, including the step that taps it.
    struct GuidePath {
        Steps steps;
        // Returns the number after this name in a target: for "FighterInfoItem121" the hero's id.
        int GetTargetNumber(std::string_view prefix) const;
    };

    GuideCondition(std::string targetName, bool (*isApplicable)(const GuidePath& path));

    // The name of the object that the step points at. Two names in the table stand for a hero's item: "FighterBehind"
    // for one whose level is lower than the lord's, "FighterToAdd" for one who isn't in the lineup, if possible a new
    // one.
    static std::string GetTargetName(const GuideInfo& step);

    // False if the condition of the last step isn't met.
    static bool IsApplicable(const GuidePath& path);
    // Removes the steps that teach something the player already knows or can't do now.
    static Steps GetApplicableSteps(const Steps& steps);
    static bool OnlyClosesWindow(const GuideInfo& step);
    static bool OnlyShowsText(const GuideInfo& step);  // true if the step only shows a text, without a target
};
