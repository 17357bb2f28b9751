#pragma once

#include <string>
#include <vector>

// The automatic playthrough: plays the game without a display and saves screenshots. Its steps are in text files, one
// step per line, which are run in the order of their names:
//
//     wait 登录                  waits until this is visible
//     gone 加载中                 waits until this isn't visible any more
//     tap 登录                   taps as soon as possible
//     type 请输入账号 player     types into a text input
//     scene MainCity             waits until this scene is loaded
//     follow guideLight          taps the position of this object as long as it keeps appearing
//     until 胜利 nextBtn skill    repeatedly taps any of these names until the first text is visible
//     hold BattleAwardItem       presses it until the next "release"
//     release
//     back                       the back key
//     seconds 2                  waits
//     picture login              saves NN-login.png
//
// A step refers to a text on the screen or to an object's name. It fails after 20 seconds; "within 90 wait 胜利" allows
// more. "maybe tap 跳过" is skipped if it isn't possible within a second, "within 5 maybe tap 跳过" within five. "#"
// starts a comment.
class Tour {
public:
    Tour(std::string stepsFolder, std::string picturesFolder);
    int Play();  // returns the exit code of the program

private:
    bool PlayFile(const std::string& file);
    bool PlayStep(std::string step);
    bool TryCommand(const std::string& command, const std::string& target);
    bool TapWhileVisible(const std::string& target);
    bool TapUntilVisible(std::string names, float maxWait);
    void RunFrames(float seconds);
    void SavePicture(const std::string& name);

    std::string m_stepsFolder;
    std::string m_picturesFolder;
    int m_pictureCount = 0;         // number of screenshots so far
    bool m_hasLayoutFault = false;  // whether a screen had a place without a background or an unstable layout
};
