#pragma once
#include <string>
#include <string_view>
#include <vector>

struct GuideInfo;

// What a guide leads to: the object that the player is to tap there. It leads there only while that still makes sense.
//
//     static const Lesson draw("FreeDiamondDraw", [](const Lesson::Way&) { return ...; });
class Lesson {
public:
    using Steps = std::vector<const GuideInfo*>;

    // The steps that lead there, the last one included.
    struct Way {
        Steps steps;
        int Number(std::string_view object) const;  // that follows this name: the hero whom "FighterInfoItem121" shows
    };

    Lesson(std::string object, bool (*makesSense)(const Way& way));

    // A guide's steps without those that would teach what the player knows or can't do.
    static Steps Sensible(const Steps& steps);
    static bool IsClosing(const GuideInfo& step);  // it only leads out of a window
    static bool IsNews(const GuideInfo& step);     // it tells something and leads nowhere
};
