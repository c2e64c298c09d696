/*
 * Plays tones through a chain of audio buses and measures how strong each frequency is in the
 * recorded output. Open sets up the buses with one effect, Set changes a parameter of that effect
 * and Play starts a tone in a chosen bus. Time passes only through Run on a recording, so the
 * measured spans count from the start of that recording.
 */
#include "SoundDesk.h"

using namespace engine;

namespace {

class AudioBusTest : public testing::Test {
 protected:
  // Everything into the first bus; the second has the effect and the third plays into it.
  void Open(std::string_view effect) {
    std::vector<AudioBus> buses(3);
    buses[1].effects.push_back(AudioEffect::Make(effect));
    // What plays in the third bus thus passes through the effect and volume of the second before
    // it reaches the first.
    buses[2].into = 1;
    mixer.SetBuses(std::move(buses));
  }
  void Set(size_t parameter, float value) {
    mixer.WithBus(1, [=](AudioBus& bus) { bus.effects[0]->Set(parameter, value); });
  }
  AudioMixer::Handle Play(float frequency, float seconds, size_t bus) {
    const AudioMixer::Handle handle = mixer.Add(Pressed(Tone(frequency, seconds)));
    // The bus is chosen before the voice starts, so no part of the tone is heard elsewhere.
    mixer.With(handle, [=](AudioVoice& voice) {
      voice.SetBus(bus);
      voice.Play();
    });
    return handle;
  }

  AudioMixer mixer;
  // Holds on to the mixer, so it must be declared after it.
  Recording heard{mixer};
};

} // namespace

TEST_F(AudioBusTest, ItsVolumeAndItsPauseAreForAllThatComesIn) {
  Open("filter");
  const AudioMixer::Handle inside = Play(440, 1, 2);
  Play(1760, 1, 0);
  mixer.WithBus(1, [](AudioBus& bus) { bus.volume.Go(0.5f, 0); });
  heard.Run(0.2);
  // A tone is heard at 0.5 by itself, and the bus volume halves it.
  EXPECT_NEAR(heard.Strength(440, 0.1, 0.2), 0.25, 0.03);
  mixer.WithBus(1, [](AudioBus& bus) { bus.flow.Go(0, 0.1f); });
  heard.Run(0.4);
  EXPECT_NEAR(heard.Strength(440, 0.35, 0.6), 0, 0.02);
  EXPECT_NEAR(heard.Strength(1760, 0.35, 0.6), 0.5, 0.05);
  // The voice stands still with its bus: it has played for 0.2 seconds and the 0.1 of the fade,
  // although 0.6 have passed.
  mixer.With(inside, [](const AudioVoice& voice) { EXPECT_NEAR(voice.Elapsed(), 0.3, 0.02); });
  mixer.WithBus(1, [](AudioBus& bus) { bus.flow.Go(1, 0); });
  heard.Run(0.2);
  EXPECT_NEAR(heard.Strength(440, 0.65, 0.8), 0.25, 0.03);

  // What is stopped while it waits is gone, and one whose bus is taken away is heard without it.
  const AudioMixer::Handle other = Play(880, 1, 2);
  mixer.WithBus(2, [](AudioBus& bus) { bus.flow.Go(0, 0); });
  mixer.With(inside, [](AudioVoice& voice) { voice.Stop(1); });
  heard.Run(0.1);
  // Stop was given 1 and only 0.1 passed, but in a waiting bus there is nothing to fade out.
  EXPECT_FALSE(mixer.IsThere(inside));
  mixer.SetBuses({});
  heard.Run(0.1);
  EXPECT_TRUE(mixer.IsThere(other));
  EXPECT_NEAR(heard.Strength(880, 0.92, 1), 0.5, 0.05);
}

TEST_F(AudioBusTest, AFilterTakesAwayTones) {
  // The strengths expected of the tones at 100 and 12000 Hz. The filter is set to 1200, between
  // them, so the third type weakens both.
  const struct {
    float type, low, high;
  } cases[] = {{0, 0.5f, 0}, {1, 0, 0.5f}, {2, 0.1f, 0.1f}};
  for (const auto& [type, low, high] : cases) {
    Open("filter");
    Set(0, 1200);
    Set(3, type);
    Play(100, 0.4f, 1);
    Play(12000, 0.4f, 1);
    // Starts at time 0 again for each type. The tones last 0.4 seconds and the run 0.5, so none is
    // left over for the next round.
    Recording recording(mixer);
    recording.Run(0.5);
    EXPECT_NEAR(recording.Strength(100, 0.1, 0.35), low, 0.06) << type;
    EXPECT_NEAR(recording.Strength(12000, 0.1, 0.35), high, 0.06) << type;
  }
}

TEST_F(AudioBusTest, EchoesComeBackAndDieAway) {
  Open("delay"); // dry, wet, delay_time, feedback, lowpass
  Set(1, 0.5f);
  Set(2, 0.3f);
  Set(3, 0.5f);
  Play(440, 0.1f, 2);
  heard.Run(1.2);
  // The first echo comes 0.3 seconds late at half strength, 0.25. The feedback halves it again for
  // the second at 0.6, and between them the tone of 0.1 seconds leaves silence.
  EXPECT_NEAR(heard.Strength(440, 0.31, 0.39), 0.25, 0.04);
  EXPECT_LT(heard.Peak(0.45, 0.55), 0.01);
  EXPECT_NEAR(heard.Strength(440, 0.61, 0.69), 0.125, 0.03);

  Open("reverb"); // depth, dry, wet, early, reverb, reverb_delay, reverb_time, reverb_lpf
  Set(2, 0.5f);
  Set(6, 0.5f);
  Play(440, 0.1f, 2);
  Recording room(mixer);
  room.Run(1.5);
  EXPECT_GT(room.Peak(0.15, 0.25), 0.02);
  // A room has no single echoes to measure, so only the dying away is checked: to less than a
  // twentieth.
  EXPECT_LT(room.Peak(0.8, 1), room.Peak(0.15, 0.25) / 20);
}

TEST_F(AudioBusTest, AnEffectComesAndGoesWithoutAClick) {
  Open("filter");
  Play(440, 1, 1);
  heard.Run(0.2);
  Set(0, 200);
  heard.Run(0.2);
  mixer.WithBus(1, [](AudioBus& bus) { bus.effects[0]->SetBypassed(true); });
  heard.Run(0.2);
  mixer.WithBus(1, [](AudioBus& bus) { bus.flow.Go(0, 0); });
  heard.Run(0.1);
  float jump = 0;
  for (size_t i = 2; i < heard.samples.size(); i++)
    jump = std::max(jump, std::abs(heard.samples[i] - heard.samples[i - 2]));
  // The tone itself moves by about 0.03 between samples at 48 kHz, so little more is allowed. The
  // samples cover the new filter setting, the bypass and the sudden pause.
  EXPECT_LT(jump, 0.04);
  EXPECT_LT(heard.Strength(440, 0.25, 0.4), 0.2);
  EXPECT_NEAR(heard.Strength(440, 0.45, 0.6), 0.5, 0.05);
}

TEST_F(AudioBusTest, TheSpectrumTellsWhichTonesThereAre) {
  Open("spectrum");
  Play(4500, 1, 1); // 24 parts of 1 kHz
  heard.Run(0.3);
  std::vector<float> left(24), right(24);
  mixer.WithBus(1, [&](const AudioBus& bus) { EXPECT_TRUE(bus.effects[0]->Analyse(left, right)); });
  // Part 4 reaches from 4 to 5 kHz, and 4500 Hz lies in its middle, away from the neighbours.
  EXPECT_EQ(std::ranges::max_element(left) - left.begin(), 4);
  EXPECT_NEAR(left[4], 0.5, 0.1);
  EXPECT_EQ(left, right);
}
