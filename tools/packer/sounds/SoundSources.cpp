// Readable music, effects and voices, made into what the game's mixer plays.
#include <mutex>

#include "FinishedSounds.h"
#include "OggWriter.h"
#include "ScoreReader.h"
#include "Sounds.h"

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

void MakeMusic(const Source& source, Conversion& conversion) {
  const synth::Score score = synth::ReadScore(source.Bytes(), source.path, InstrumentsFor(source));
  synth::Sound music;
  if (FinishedSounds::isSketch) {
    music.Resize(synth::Sound::rate);
  } else {
    music = score.Play();
  }
  conversion.Add(AssetType::Text, source.name, synth::WriteOgg(music, .2f));
}

void MakeEffect(const Source& source, Conversion& conversion) {
  const synth::Sound effect = synth::MakeEffect(source.Bytes(), source.path, InstrumentsFor(source));
  conversion.Add(AssetType::Text, source.name, synth::WriteOgg(effect, .3f));
}

// Each line becomes an asset: the source's name and the line's first word.
void MakeVoices(const Source& source, Conversion& conversion) {
  const synth::Voices voices = synth::ReadVoices(source.files.at(std::string(voicesFile)), voicesFile);
  for (const auto& [number, said] : synth::Speak(source.Bytes(), source.path, voices)) {
    conversion.Add(AssetType::Text, source.name + number + ".sab", synth::WriteOgg(said, .25f));
  }
}

template <FinishedSounds::Make make>
void Convert(const Source& source, Conversion& conversion) {
  FinishedSounds::Convert(source, conversion, make);
}

const SourceKind music({.ending = ".music.txt", .convert = Convert<MakeMusic>, .beside = instrumentsFile});
const SourceKind effects({.ending = ".sound.txt", .convert = Convert<MakeEffect>, .beside = instrumentsFile});
const SourceKind voices({.ending = ".voices.txt", .convert = Convert<MakeVoices>, .beside = voicesFile});

} // namespace
