/*
 * Measures synthesized sounds and the mixer's output as plain arrays of samples. Peak and
 * PowerOnAPhone reduce an array to one number, which the Synth tests compare with fixed limits or
 * with other sounds. The mixer tests pull samples through Heard. Each such call moves the mixer on
 * by that time, so the order and length of the calls decide what the next one hears.
 */
#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>

#include "platform/sdl/Mixer.h"
#include "platform/sdl/Synth.h"

namespace {

using Values = std::vector<float>;

float Peak(const Values& values) {
    float peak = 0;
    for (const float value : values) peak = std::max(peak, std::abs(value));
    return peak;
}

// Power of the loudest 0.4 seconds, without the low frequencies that a phone's speaker can't play.
double PowerOnAPhone(const Values& sound) {
    // Lows spans 1/800 s. Much lower tones hardly change within it, so they nearly equal their own
    // average, which is subtracted below.
    constexpr size_t Moment = Synth::Rate * 2 / 5, Lows = Synth::Rate / 800;
    double maxPower = 0, power = 0, sum = 0;
    std::vector<double> heard;
    for (size_t i = 0; i < sound.size(); ++i) {
        sum += sound[i] - (i >= Lows ? sound[i - Lows] : 0);
        // The sample from half a window ago lies in the middle of the samples summed in `sum`, so
        // slow waves cancel out. std::min keeps the unsigned index from wrapping below zero at the
        // start.
        heard.push_back(std::pow(sound[i - std::min(i, Lows / 2)] - sum / Lows, 2));
        power += heard[i] - (i >= Moment ? heard[i - Moment] : 0);
        // The sum is divided by the full Moment even if the sound is shorter: 0.2 s of a steady
        // sound count half as much as 0.4 s of it.
        maxPower = std::max(maxPower, power / Moment);
    }
    return maxPower;
}

TEST(SynthTest, EverySoundIsAudibleOnAPhoneAndFadesOut) {
    for (const char* name : {"button", "attackSword", "blade", "spear", "staff", "bow", "special", "dead", "beast",
                             "horse", "skillFire", "skillThunder", "skillFrost", "skillHeal", "skillEarth", "skillWind",
                             "skillDark", "battleWin", "battleLose"}) {
        const Values sound = Synth::Sound(name);
        for (const float value : sound) ASSERT_LE(std::abs(value), 1) << name;  // also fails for NaN
        EXPECT_GT(PowerOnAPhone(sound), 0.0001) << name;
        // The last 5 ms must stay below 2% of the sound's own peak, or it would break off audibly.
        // A silent sound fails too, since 0 is not less than 0.
        EXPECT_LT(Peak({sound.end() - Synth::Rate / 200, sound.end()}), 0.02f * Peak(sound)) << name;
    }
}

TEST(SynthTest, SpecialSkillAndDeathSoundsAreLouderThanAttacks) {
    for (const char* deed : {"special", "dead"})
        for (const char* blow : {"sword", "blade", "spear", "staff", "bow", "beast"})
            EXPECT_GT(PowerOnAPhone(Synth::Sound(deed)), 1.3 * PowerOnAPhone(Synth::Sound(blow))) << deed << blow;
}

TEST(SynthTest, MusicLoopsWithoutASeam) {
    for (const auto& [name, seconds] : {std::pair{"mainCityBGM", 90}, {"loginBGM", 60}, {"battleBGM", 60}}) {
        const Values music = Synth::Music(name);
        EXPECT_GE(music.size(), static_cast<size_t>(seconds * Synth::Rate)) << name;
        EXPECT_LE(Peak(music), 1) << name;
        // When the music repeats, its first sample follows the last one, and a jump between them
        // would be heard as a click.
        EXPECT_LT(std::abs(music.front() - music.back()), 0.02f) << name;
        EXPECT_GT(Peak({music.end() - Synth::Rate / 10, music.end()}), 0.01f)
            << name;  // the music repeats, so its end must not fade out
    }
}

class MixerTest : public testing::Test {
protected:
    Values Heard(float seconds) {
        Values values(static_cast<size_t>(seconds * Synth::Rate));
        mixer.Fill(values.data(), static_cast<int>(values.size()));
        return values;
    }

    Mixer mixer;
};

TEST_F(MixerTest, MutedMusicIsSilentButKeepsPlaying) {
    // With a constant signal, the peak equals the volume, wherever in the clip the mixer is.
    const Mixer::Clip music = Mixer::ToClip(Values(1000, 0.5f));
    mixer.MuteMusic(true);  // also works before any music plays
    mixer.PlayMusic(music);
    EXPECT_EQ(Peak(Heard(0.5f)), 0);
    mixer.MuteMusic(false);
    Heard(0.1f);
    EXPECT_NEAR(Peak(Heard(0.5f)), 0.5f, 0.01f);  // the muted music has kept playing
    mixer.MuteMusic(true);
    Heard(0.1f);
    mixer.PlayMusic(music);
    EXPECT_EQ(Peak(Heard(0.5f)), 0);
}

TEST_F(MixerTest, NewGongEndsTheOneBefore) {
    const Mixer::Clip gong = Mixer::ToClip(Values(2 * Synth::Rate, 0.2f)),
                      blow = Mixer::ToClip(Values(Synth::Rate / 2, 0.2f));
    for (int i = 0; i < 3; ++i) {
        mixer.Play("gong", gong, 1, 1, 0);
        Heard(0.1f);
    }
    // Three gongs sounding together would reach 0.6.
    EXPECT_NEAR(Peak(Heard(0.1f)), 0.2f, 0.01f);
    mixer.Stop("gong");
    Heard(0.1f);
    for (int i = 0; i < 2; ++i) {
        mixer.Play("blow", blow, 1, 1, 0);
        Heard(0.1f);
    }
    // Both blows last 0.5 s, so they still overlap here and add up to 0.2 + 0.2.
    EXPECT_NEAR(Peak(Heard(0.1f)), 0.4f, 0.01f);
}

TEST_F(MixerTest, FortyEightSimultaneousSoundsAreMixedWithoutClipping) {
    constexpr int Sounds = 48;
    // The tones lie between 200 and 2550 Hz in steps of 50. Whole numbers of their waves fit into
    // the second analysed below, which keeps them from leaking into each other's share.
    const auto angle = [](int sound, size_t at) {
        return 2 * std::numbers::pi * (200 + 50 * sound) * static_cast<double>(at) / Synth::Rate;
    };
    for (int sound = 0; sound < Sounds; ++sound) {
        Values values(2 * Synth::Rate);
        for (size_t i = 0; i < values.size(); ++i)
            values[i] = static_cast<float>(0.5 * std::sin(angle(sound, i) + sound));
        mixer.Play("sound", Mixer::ToClip(values), 1, 1, 0);
    }
    EXPECT_LE(Peak(Heard(0.5f)), 1);
    const Values heard = Heard(1);
    const float peak = Peak(heard);
    EXPECT_LE(peak, 1);
    EXPECT_GT(peak, 0.8f);
    for (size_t i = 1; i < heard.size(); ++i) EXPECT_FALSE(heard[i] == heard[i - 1] && std::abs(heard[i]) == peak);
    Values shares;
    // Correlates the mix with each tone. The absolute value ignores the phase, so the shares can
    // be compared: the mixer may turn the sounds down, but not drop some of them.
    for (int sound = 0; sound < Sounds; ++sound) {
        std::complex<double> share;
        for (size_t i = 0; i < heard.size(); ++i)
            share += std::polar(1.0, angle(sound, i)) * static_cast<double>(heard[i]);
        shares.push_back(static_cast<float>(std::abs(share)));
    }
    EXPECT_GT(*std::ranges::min_element(shares), 0.8f * *std::ranges::max_element(shares));
}

}  // namespace
