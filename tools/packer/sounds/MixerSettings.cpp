// The mixer's buses, categories and effect presets, written as text: see content/sounds.md.
#include <algorithm>

#include "engine/describe/Json.h"
#include "engine/sound/AudioEffect.h"
#include "engine/text/Numbers.h"
#include "sound/drav/DravConfig.h"
#include "tools/packer/Conversion.h"
#include "tools/packer/SourceKind.h"
#include "tools/packer/texts/TextError.h"
#include "tools/packer/texts/TextLine.h"

namespace {

// Builds the mixer's configuration line by line. Buses, effects and parameters are referred to by
// their position in the lists, so these lists may grow at the end but must not be reordered. Lines
// can name only what was already read.
class SettingsReader {
 public:
  DravConfig Read(std::string_view text, std::string_view file) {
    for (TextLine& line : ReadTextLines(text, file)) ReadLine(line);
    // The configuration is moved out, so a reader is good for one text.
    return std::move(config_);
  }

 private:
  void ReadLine(TextLine& line) {
    const std::string word = line.TakeWord();
    // From the first preset on, an indented line is a setting of the latest preset. Effects
    // therefore have to stand before all presets.
    if (line.indent > 0 && !config_.presets.empty()) {
      ReadSettings(word, line);
    } else if (line.indent > 0) {
      if (config_.buses.empty()) line.Fail("an effect stands below its bus");
      ReadEffect(word, line);
    } else if (word == "bus") {
      config_.buses.push_back({.name = line.TakeWord()});
      // The first bus has no target, as there is none yet that it could lead into.
      if (config_.buses.size() > 1) config_.buses.back().into = TakeTarget(line);
    } else if (word == "category") {
      config_.categories.push_back({.name = line.TakeWord()});
      config_.categories.back().bus = TakeTarget(line);
      if (line.Skips("volume")) config_.categories.back().volume = line.TakeNumber();
    } else if (word == "preset") {
      config_.presets.push_back({.name = line.TakeWord()});
    } else {
      line.Fail("the mixer has no '" + word + "'");
    }
    // Words that no branch has taken are refused, so a misspelt option isn't silently ignored.
    if (line.HasMore()) line.Fail("there is no '" + line.TakeWord() + "' here");
  }

  // "into music".
  int32_t TakeTarget(TextLine& line) const {
    if (!line.Skips("into")) line.Fail("'into' tells through which bus it is heard");
    return FindBus(line.TakeWord(), line);
  }
  int32_t FindBus(const std::string& name, const TextLine& line) const {
    // Of several buses with the same name the first is found.
    const auto found = std::ranges::find(config_.buses, name, &DravConfig::Bus::name);
    // The lines after a Fail rely on it not returning: here the position would lie behind the last
    // bus.
    if (found == config_.buses.end()) line.Fail("there is no bus '" + name + "' above");
    return static_cast<int32_t>(found - config_.buses.begin());
  }

  // "reverb wet .2 reverb_time 2"; the values that it doesn't name change nothing.
  void ReadEffect(const std::string& kind, TextLine& line) {
    const auto effect = engine::AudioEffect::Make(kind);
    if (!effect) line.Fail("there is no effect '" + kind + "'");
    DravConfig::Effect& made = config_.buses.back().effects.emplace_back(kind);
    // Filled with the standard values in the order of Parameters(), so a parameter's position is
    // also that of its value. A parameter named twice keeps its last value.
    for (const auto& parameter : effect->Parameters()) made.values.push_back(parameter.standard);
    while (line.HasMore()) {
      const int32_t parameter = TakeParameter(*effect, line);
      made.values[parameter] = TakeValue(*effect, parameter, line);
    }
  }

  // "music filter frequency 600".
  void ReadSettings(const std::string& busName, TextLine& line) {
    const int32_t bus = FindBus(busName, line);
    // This reference stays valid because only presets grow in this method.
    const auto& effects = config_.buses[bus].effects;
    const std::string kind = line.TakeWord();
    // A preset reaches the first effect of a kind on its bus.
    const auto found = std::ranges::find(effects, kind, &DravConfig::Effect::kind);
    if (found == effects.end()) line.Fail("the bus '" + busName + "' has no " + kind);
    // Made again just for the names and limits of its parameters. It isn't checked, since
    // ReadEffect has already made one of this kind.
    const auto effect = engine::AudioEffect::Make(kind);
    while (line.HasMore()) {
      const int32_t parameter = TakeParameter(*effect, line);
      // Stored as positions. If music is the second bus and filter its first effect, "music filter
      // frequency 600" begins with 1 and 0.
      config_.presets.back().settings.push_back(
          {bus, static_cast<int32_t>(found - effects.begin()), parameter, TakeValue(*effect, parameter, line)});
    }
  }

  static int32_t TakeParameter(const engine::AudioEffect& effect, TextLine& line) {
    const std::string name = line.TakeWord();
    const auto parameters = effect.Parameters();
    const auto found = std::ranges::find(parameters, name, &engine::AudioEffect::Parameter::name);
    if (found == parameters.end()) line.Fail("the effect has no '" + name + "'");
    return static_cast<int32_t>(found - parameters.begin());
  }
  static float TakeValue(const engine::AudioEffect& effect, int32_t parameter, TextLine& line) {
    const auto& limits = effect.Parameters()[parameter];
    const float value = line.TakeNumber();
    // Both limits are allowed values themselves.
    if (value < limits.least || value > limits.most)
      line.Fail(std::string(limits.name) + " goes from " + engine::ToText(limits.least) + " to " +
                engine::ToText(limits.most));
    return value;
  }

  DravConfig config_;
};

void ConvertSettings(const Source& source, Conversion& conversion) {
  // Adding comes after reading, so a text with an error leaves a complaint and no half-read
  // configuration.
  try {
    const DravConfig config = SettingsReader().Read(source.Bytes(), source.path);
    conversion.Add(AssetType::Text, source.name, engine::ToJson(config));
  } catch (const TextError& error) {
    conversion.complaints.push_back(error.what());
  }
}

// A new reader for each source keeps the conversions apart, which isForAnyThread needs.
const SourceKind settings({.ending = ".mixer.txt", .convert = ConvertSettings, .isForAnyThread = true});

} // namespace
