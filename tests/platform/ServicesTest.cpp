#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

#include "platform/ScratchFolder.h"
#include "platform/services/AntiAddictionStandIn.h"
#include "platform/services/ChannelSdkStandIn.h"
#include "platform/services/Clock.h"
#include "platform/services/Device.h"
#include "platform/services/Digests.h"
#include "platform/services/Gzip.h"
#include "platform/services/MainThreadQueue.h"
#include "platform/services/Settings.h"
#include "platform/services/Sound.h"
#include "platform/services/VideoAdsStandIn.h"

namespace {

using SettingsTest = ScratchFolder;
using MainThreadQueueTest = ScratchFolder;

TEST(Digests, DigestsAndBase64MatchKnownValues) {
    EXPECT_EQ(Digests::Md5Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Digests::Sha1Base64("abc"), "qZk+NkcGgWq6PiVxeFDCbJzQ2J0=");
    // The length is given because the bytes start with a zero, which would otherwise end the
    // string at once.
    const std::string bytes("\0\xFF\0", 3);
    // Sizes 0 to 3 cover each kind of padding: one byte needs two equals signs, two bytes need
    // one, and zero or three bytes need none.
    for (size_t size = 0; size <= 3; ++size)
        EXPECT_EQ(Digests::FromBase64(Digests::ToBase64(bytes.substr(0, size))), bytes.substr(0, size));
    // Malformed text gives an empty result: a length that isn't a multiple of four, padding in the
    // middle, nothing but padding, and characters outside the alphabet.
    for (const char* text : {"abc", "a=b=", "====", "?!?!"}) EXPECT_EQ(Digests::FromBase64(text), "") << text;
}

TEST(Gzip, DamagedOrOversizedGzipDataIsRejected) {
    const std::string bytes(100000, 'x');
    const std::string packed = Gzip::Compress(bytes);
    // The two bytes that mark gzip data, then method 8 for deflate and no flags. The length is
    // given to include the final zero.
    EXPECT_TRUE(packed.starts_with(std::string("\x1F\x8B\x08\x00", 4)));
    EXPECT_EQ(Gzip::Decompress(packed), bytes);
    EXPECT_EQ(Gzip::Decompress(packed, bytes.size()), bytes);
    // The limit is inclusive: exactly 100000 bytes pass, while a limit of 99999 rejects the data
    // instead of cutting it off.
    EXPECT_EQ(Gzip::Decompress(packed, bytes.size() - 1), std::nullopt);
    EXPECT_EQ(Gzip::Decompress(packed.substr(0, packed.size() - 1)), std::nullopt);
    EXPECT_EQ(Gzip::Decompress("no gzip"), std::nullopt);
    // Packed empty data is valid and gives an empty string, which callers must tell apart from
    // nullopt.
    EXPECT_EQ(Gzip::Decompress(Gzip::Compress("")), "");
}

TEST(Clock, ClockUsesTheLocalTimeZone) {
    Clock::Freeze(1700000000);  // 2023-11-15 06:13:20 local time, still the 14th in UTC
    const DateParts now = Clock::Date().Local();
    EXPECT_EQ(std::tuple(now.year, now.month, now.day, now.hour), std::tuple(2023, 11, 15, 6));
    // Takes 6 h, 13 min and 20 s off the frozen time to get to local midnight.
    EXPECT_EQ(Clock::StartOfToday(), 1700000000 - 6 * 3600 - 13 * 60 - 20);
    // Seven hours earlier is 23:13:20 on the 14th in local time. In UTC both times fall on the
    // 14th, so a comparison in UTC would get this wrong.
    EXPECT_FALSE(Clock::Date().IsSameDay({1700000000 - 7 * 3600}));
    // A default DateTime means "not set". It is distinct from DateTime{0}, sorts before it and
    // shows the year 1.
    EXPECT_FALSE(DateTime().IsSet());
    EXPECT_EQ(DateTime().Local().year, 1);
    EXPECT_LT(DateTime(), DateTime{0});
    Clock::Unfreeze();
}

TEST(Device, OnlyWebAddressesAreOpened) {
    for (const char* address :
         {"file:///etc/passwd", "--help", "", "intent://x", "https://a.example/b", "http://c.example"})
        EXPECT_EQ(Device::OpenAddress(address), std::string_view(address).starts_with("http"));
    // Refused addresses must not be recorded either.
    EXPECT_EQ(Device::OpenedAddresses(), (std::vector<std::string>{"https://a.example/b", "http://c.example"}));
}

TEST_F(SettingsTest, SettingsCanBeOverriddenByArguments) {
    EXPECT_EQ(Settings::Int("gamePort"), 30002);
    EXPECT_EQ(Settings::Int("gameIp", 5), 5);
    EXPECT_TRUE(Settings::SetFromArgument("--gamePort=40001"));
    EXPECT_TRUE(Settings::SetFromArgument("--useSdk=true"));
    // Without the two leading dashes the argument is refused, and the port keeps the 40001 set
    // before.
    EXPECT_FALSE(Settings::SetFromArgument("gamePort=1"));
    EXPECT_EQ(Settings::Int("gamePort"), 40001);
    EXPECT_TRUE(Settings::Bool("useSdk"));
    EXPECT_EQ(Settings::Text("unknown", "otherwise"), "otherwise");
}

TEST_F(MainThreadQueueTest, SdkCallbacksRunWhenTheMainThreadPolls) {
    struct Listener : ChannelSdkListener {
        std::string heard;
        void onLoginSuccess(const ChannelUser& user) override { heard += "login " + user.uid; }
        void onPayCancel(const std::string& order) override { heard += " cancel " + order; }
    } listener;
    ChannelSdkStandIn& channel = ChannelSdkStandIn::Instance();
    ChannelSdk::Current().SetListener(&listener);
    channel.Login();
    EXPECT_EQ(listener.heard, "");
    MainThreadQueue::Poll();
    EXPECT_EQ(listener.heard, "login " + Device::Identifier());
    channel.paymentResult = ChannelSdkStandIn::PaymentResult::Cancel;
    ChannelSdk::Current().Pay({.cpOrderID = "17"}, {.gameRoleName = "主公"});
    MainThreadQueue::Poll();
    // The login text is still in front, since the listener appends to one string.
    EXPECT_TRUE(listener.heard.ends_with(" cancel 17"));
    EXPECT_EQ(channel.payments.at(0).second.gameRoleName, "主公");
    channel.Login();
    // The listener is a local variable, so it also has to be removed before the test ends.
    channel.SetListener(nullptr);
    MainThreadQueue::Poll();  // must not call a listener that was removed

    std::vector<int> codes;
    AntiAddiction::Current().Init("id", {.useTimeLimit = true}, [&](int code, const auto&) { codes.push_back(code); },
                                  {});
    AntiAddiction::Current().StartAgeCheck("player", false);
    AntiAddictionStandIn::Instance().Send(1030);
    MainThreadQueue::Poll();
    // Both codes arrive with the one poll, in the order in which they were raised; 1030 is the one
    // sent by hand.
    EXPECT_EQ(codes, (std::vector<int>{500, 1030}));
    // The callback above refers to the local list of codes, so it is replaced by an empty one
    // before that list goes away.
    AntiAddiction::Current().Init("", {}, {}, {});
}

TEST_F(MainThreadQueueTest, FailingMainThreadCallDoesNotStopTheOtherCalls) {
    int calls = 0;
    MainThreadQueue::Post([] { throw std::runtime_error("fails"); });
    MainThreadQueue::Post([&] {
        ++calls;
        // A call that is posted while the queue is being polled waits for the next poll, so the
        // count is 1 after the first poll and 2 after the second.
        MainThreadQueue::Post([&] { ++calls; });
    });
    MainThreadQueue::Poll();
    EXPECT_EQ(calls, 1);
    MainThreadQueue::Poll();
    EXPECT_EQ(calls, 2);
}

TEST(Sound, OnlyKnownAndLoadedSoundsArePlayed) {
    Sound::PlayMusic("loginBGM");
    // Asking for the music that is already playing doesn't start it again: it is listed once among
    // the played names. An unknown clip leaves it playing.
    Sound::PlayMusic("loginBGM");
    Sound::PlayMusic("no such clip");
    EXPECT_EQ(Sound::Music(), "loginBGM");
    EXPECT_FALSE(Sound::Add("battle", "no such clip"));
    EXPECT_TRUE(Sound::Add("battle", "sword"));
    Sound::Play("battle", "sword");
    // Sounds belong to the group they were added to. This group has no "sword", and "battle" has
    // lost its own by the last call, so just one of the three calls is heard.
    Sound::Play("other", "sword");
    Sound::RemoveGroup("battle");
    Sound::Play("battle", "sword");
    EXPECT_EQ(Sound::PlayedNames(), (std::vector<std::string>{"loginBGM", "sword"}));
    Sound::StopMusic();
    EXPECT_EQ(Sound::Music(), "");
}

}  // namespace
