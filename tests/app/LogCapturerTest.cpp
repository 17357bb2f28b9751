/*
 * Checks that errors logged on any thread appear in a dialog, once a frame has run.
 */
#include <thread>

#include "Game.h"
#include "platform/base/Log.h"
#include "platform/services/Settings.h"

class LogCapturerTest : public Game {};

TEST_F(LogCapturerTest, ErrorDialogShowsTheLastErrorOfAnyThread) {
    Settings::Set("showLogWindow", "true");
    StartEmpty();
    Log::Warning("beside the point");
    Frames();
    EXPECT_FALSE(Sees("出错了"));
    // Joined at once, so "second" is surely the later error.
    std::thread([] { Log::Error("first"); }).join();
    Log::Exception("second");
    EXPECT_FALSE(Sees("出错了"));
    Frames();
    EXPECT_TRUE(Sees("second"));
    EXPECT_TRUE(Tap("确定"));
    EXPECT_FALSE(Sees("出错了"));
    Settings::Set("showLogWindow", "false");
}
