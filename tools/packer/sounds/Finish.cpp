/*
 * Gives a mixed sound its echoes, measures how loud the ear finds it and brings it to a wanted
 * loudness with its peaks under a ceiling. SetLoudness asks Loudness first, then Amplify
 * multiplies and limits, and at last the end of what doesn't loop is cut. loopEnd steers two of
 * these steps, the way of measuring and the cutting, so it has to be set before them. Echoes
 * belong before the loudness, since they add to it.
 */
#include "Finish.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <numeric>

#include "Waves.h"

namespace synth {

void AddRoom(Sound& sound, const Sound& heard, float seconds) {
  // Eight echoes that all feed each other.
  constexpr size_t count = 8;
  // The lengths lie apart, so the echoes of the eight lines don't fall together into one beat.
  constexpr std::array<size_t, count> lengths = {1433, 1601, 1867, 2053, 2251, 2399, 2617, 2903};
  std::array<std::vector<float>, count> lines;
  std::array<float, count> keeps, dull{};
  for (size_t k = 0; k < count; k++) {
    lines[k].resize(lengths[k]);
    // What is left after one trip through line k, chosen so that any line falls to a thousandth in
    // the given seconds. A line a tenth of that time long keeps 10^-.3, about half, and after ten
    // trips .001.
    keeps[k] = std::pow(10.f, -3 * float(lengths[k]) / (seconds * Sound::rate));
  }
  Filter thin[2]; // deep tones would boom
  for (Filter& filter : thin) filter.Set(180, 1.4f);
  sound.Grow(heard.Count() + size_t(seconds * .8f * Sound::rate));
  for (size_t i = 0; i < sound.Count(); i++) {
    thin[0].Pass(i < heard.Count() ? heard.left[i] : 0);
    thin[1].Pass(i < heard.Count() ? heard.right[i] : 0);
    float sum = 0;
    for (size_t k = 0; k < count; k++) {
      dull[k] += .55f * (lines[k][i % lengths[k]] - dull[k]);
      sum += dull[k];
    }
    for (size_t k = 0; k < count; k++) {
      (k % 2 ? sound.right : sound.left)[i] += dull[k] * .5f;
      // Taking a quarter of the sum from each line mixes them without adding energy, so keeps
      // alone decides how fast the echoes die.
      lines[k][i % lengths[k]] = thin[k % 2].high + keeps[k] * (dull[k] - sum * 2 / count);
    }
  }
}

namespace {

// The ear's weighting of one channel, squared and summed up by tenths of a second.
std::vector<double> Energies(const std::vector<float>& samples) {
  // Both tables hold three factors for the input, then two for the output. They suit one sample
  // rate, so another Sound::rate needs other numbers.
  constexpr double head[] = {1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241,
                             0.73248077421585};
  constexpr double deep[] = {1, -2, 1, -1.99004745483398, 0.99007225036621};
  struct Stage {
    const double* by;
    double one = 0, two = 0;
    double Pass(double in) {
      const double out = by[0] * in + one;
      one = by[1] * in - by[3] * out + two;
      two = by[2] * in - by[4] * out;
      return out;
    }
  } first{head}, second{deep};
  // At least four tenths are there even without samples, so Loudness finds a block to measure.
  std::vector<double> energies(samples.size() / (Sound::rate / 10) + 4); // short sounds fill a block of silence
  for (size_t i = 0; i < samples.size(); i++) {
    const double weighted = second.Pass(first.Pass(samples[i]));
    energies[i / (Sound::rate / 10)] += weighted * weighted / (Sound::rate / 10);
  }
  return energies;
}

float Decibel(double energy) {
  return float(-.691 + 10 * std::log10(std::max(energy, 1e-12)));
}

constexpr float ceiling = .84f; // packing adds a little

void Limit(Sound& sound) {
  constexpr size_t ahead = Sound::rate / 250;
  std::vector<float> gains(sound.Count() + ahead, 1.f);
  for (size_t i = 0; i < sound.Count(); i++) {
    // A peak of 1.68 gets .84 / 1.68 = .5. The ceiling within the max keeps softer samples at 1
    // and the divisor above 0.
    gains[i] = std::min(1.f, ceiling / std::max({ceiling, std::abs(sound.left[i]), std::abs(sound.right[i])}));
  }
  // The least gain of the time around each sample, then the mean of that: it never jumps and is always low enough.
  std::deque<size_t> least;
  std::vector<float> held(gains.size());
  for (size_t i = 0; i < gains.size(); i++) {
    while (!least.empty() && gains[least.back()] >= gains[i]) least.pop_back();
    least.push_back(i);
    // The window moves by one sample a step, so at most one index grows too old.
    if (least.front() + ahead <= i) least.pop_front();
    held[i] = gains[least.front()];
  }
  // The mean looks ahead from sample i, and each held value in it has seen gains[i], so none is
  // greater than that.
  double sum = std::accumulate(held.begin(), held.begin() + ahead, 0.0);
  for (size_t i = 0; i < sound.Count(); i++) {
    const float gain = float(sum / ahead);
    sound.left[i] *= gain;
    sound.right[i] *= gain;
    sum += held[i + ahead] - held[i];
  }
}

// Runs after the limiter, and keeps at least the length of the fade. The last sample is multiplied
// by 0, so the sound ends without a click.
void CutEnd(Sound& sound) {
  constexpr float silent = .0006f;
  constexpr size_t fade = Sound::rate / 50;
  size_t count = sound.Count();
  while (count > fade && std::max(std::abs(sound.left[count - 1]), std::abs(sound.right[count - 1])) < silent) count--;
  sound.Resize(count);
  for (size_t i = 0; i < std::min(fade, count); i++) {
    sound.left[count - 1 - i] *= float(i) / fade;
    sound.right[count - 1 - i] *= float(i) / fade;
  }
}

} // namespace

float Loudness(const Sound& sound) {
  const std::vector<double> left = Energies(sound.left), right = Energies(sound.right);
  std::vector<double> blocks;
  for (size_t i = 0; i + 4 <= left.size(); i++) {
    double sum = 0;
    for (size_t k = i; k < i + 4; k++) sum += (left[k] + right[k]) / 4;
    blocks.push_back(sum);
  }
  // What doesn't loop counts by its loudest 0.4 seconds, so a long tail doesn't make a short sound
  // seem soft.
  if (sound.loopEnd == 0) return Decibel(*std::max_element(blocks.begin(), blocks.end()));
  // Silence doesn't count, nor what is ten decibels softer than the rest.
  float gate = -70;
  // The first round only finds the gate. Blocks of -20, -20 and -60 have a mean of about -21.8,
  // the gate becomes -31.8, and the second round gives -20.
  for (int round = 0; round < 2; round++) {
    double sum = 0;
    int count = 0;
    for (double block : blocks) {
      if (Decibel(block) <= gate) continue;
      sum += block;
      count++;
    }
    if (round == 1 || count == 0) return Decibel(count ? sum / count : 0);
    gate = Decibel(sum / count) - 10;
  }
  return gate;
}

void Amplify(Sound& sound, float factor) {
  for (auto* side : {&sound.left, &sound.right}) {
    for (float& sample : *side) sample *= factor;
  }
  Limit(sound);
}

// From -25 to -19 is 6 decibels, a factor of about 2. Limiting comes afterwards, so a sound with
// high peaks can end up softer than asked.
void SetLoudness(Sound& sound, float loudness) {
  Amplify(sound, std::pow(10.f, (loudness - Loudness(sound)) / 20));
  if (sound.loopEnd == 0) CutEnd(sound);
}

} // namespace synth
