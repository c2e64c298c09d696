// Readable music, effects and voices, made into what the game's mixer plays.
#include <algorithm>
#include <mutex>

#include "FinishedSounds.h"
#include "OggWriter.h"
#include "ScoreReader.h"
#include "Sounds.h"
#include "engine/describe/MessagePack.h"
#include "engine/sound/MusicFile.h"
#include "tools/packer/texts/TextError.h"

namespace {

constexpr std::string_view instrumentsFile = "instruments.txt", voicesFile = "voices.txt";

// Tuning them takes a while, and nearly all sources need the same.
const synth::Instruments& InstrumentsFor(const Source& source) {
  static std::mutex mutex;
  static std::map<std::string, synth::Instruments> known;
  const std::string& text = source.files.at(std::string(instrumentsFile));
  const std::lock_guard lock(mutex);
  const auto found = known.find(text);
  return found != known.end() ? found->second
                              : known.emplace(text, synth::ReadInstruments(text, instrumentsFile)).first->second;
}

// What the mixer's settings call them unless they say it themselves.
constexpr const char *musicCategory = "music", *effectCategory = "effects", *voiceCategory = "voices";

synth::Sound Silence() {
  synth::Sound sound;
  sound.Resize(synth::Sound::rate);
  return sound;
}

// Each section in each layer, and the modes that mix these.
engine::MusicContent Record(const synth::Score& score) {
  engine::MusicContent content{
      .category = musicCategory, .barLength = static_cast<int64_t>(score.BarLength()), .beats = score.beats};
  std::vector<std::vector<synth::Sound>> played;
  if (!FinishedSounds::isSketch) played = score.PlayLayers();
  for (size_t i = 0; i < score.sections.size(); i++) {
    const synth::Score::Section& section = score.sections[i];
    auto& made = content.sections.emplace_back(section.name, section.bars, section.next);
    for (size_t layer = 0; layer < score.layers.size(); layer++) {
      made.layers.push_back(synth::WriteOgg(played.empty() ? Silence() : played[i][layer], .2f));
    }
  }
  for (const synth::Score::Mode& mode : score.modes) {
    std::vector<float>& levels = content.modes.emplace_back(mode.name).levels;
    for (const synth::Score::Layer& layer : score.layers) {
      levels.push_back(std::ranges::find(mode.layers, layer.name) == mode.layers.end() ? 0.f : 1.f);
    }
  }
  return content;
}

void MakeMusic(const Source& source, Conversion& conversion) {
  const synth::Score score = synth::ReadScore(source.Bytes(), source.path, InstrumentsFor(source));
  const bool isBank = source.path.ends_with(".mab.music.txt");
  if (isBank != !score.layers.empty()) {
    conversion.Complain("music with layers is called NAME.mab.music.txt, other music NAME.sab.music.txt");
  } else if (isBank) {
    conversion.Add(AssetType::Text, source.name, engine::ToMessagePack(Record(score)));
  } else {
    const synth::Sound music = FinishedSounds::isSketch ? Silence() : score.Play();
    conversion.Add(AssetType::Text, source.name, synth::WriteOgg(music, .2f, musicCategory));
  }
}

void MakeEffect(const Source& source, Conversion& conversion) {
  const synth::Sound effect = synth::MakeEffect(source.Bytes(), source.path, InstrumentsFor(source));
  conversion.Add(AssetType::Text, source.name, synth::WriteOgg(effect, .3f, effectCategory));
}

// An instrument that plays on the beat: an effect in which * stands for its tone, played once for each of its tones.
void MakeTones(const Source& source, Conversion& conversion) {
  const std::string& text = source.Bytes();
  std::vector<TextLine> lines = ReadTextLines(text, source.path);
  if (lines.empty() || !lines[0].Skips("tones")) throw TextError(source.path, "first come 'tones' and their names");
  engine::MusicContent content{.category = effectCategory};
  // The line itself becomes a comment, so that all others keep their numbers.
  const size_t first = ("\n" + text).find("\ntones");
  for (const std::string& tone : lines[0].TakeRest()) {
    std::string effect = text;
    effect.replace(first, 1, "# ");
    for (size_t at = 0; (at = effect.find(" * ", at)) != std::string::npos;) effect.replace(at + 1, 1, tone);
    content.tones.push_back(synth::WriteOgg(synth::MakeEffect(effect, source.path, InstrumentsFor(source)), .3f));
  }
  conversion.Add(AssetType::Text, source.name, engine::ToMessagePack(content));
}

// Each line becomes an asset: the source's name and the line's first word.
void MakeVoices(const Source& source, Conversion& conversion) {
  const synth::Voices voices = synth::ReadVoices(source.files.at(std::string(voicesFile)), voicesFile);
  for (const auto& [number, said] : synth::Speak(source.Bytes(), source.path, voices, FinishedSounds::isSketch)) {
    conversion.Add(AssetType::Text, source.name + number + ".sab", synth::WriteOgg(said, .25f, voiceCategory));
  }
}

template <FinishedSounds::Make make>
void Convert(const Source& source, Conversion& conversion) {
  FinishedSounds::Convert(source, conversion, make);
}

const SourceKind music({.ending = ".music.txt", .convert = Convert<MakeMusic>, .beside = instrumentsFile});
const SourceKind effects({.ending = ".sound.txt", .convert = Convert<MakeEffect>, .beside = instrumentsFile});
const SourceKind tones({.ending = ".tones.txt", .convert = Convert<MakeTones>, .beside = instrumentsFile});
const SourceKind voices({.ending = ".voices.txt", .convert = Convert<MakeVoices>, .beside = voicesFile});

} // namespace
