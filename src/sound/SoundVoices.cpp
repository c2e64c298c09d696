// The voices of the game's sound manager.
#include "assets/files/AssetBundleFiles.h"
#include "assets/load/AssetLoader.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/UserAccount.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "engine/base/Hold.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"

using engine::Format;

namespace {

// What the tables say of a card's voice.
struct CardVoice {
  // VoiceOf fills these by position. As the three have one type, a changed order would still
  // compile and mix up the numbers.
  int32_t chara, costume, variation;
};

// A template because battle and assist cards have separate row types that share these column
// names.
template <class Row>
CardVoice VoiceOf(const Row& row) {
  // A voiceCharaid of 0 means that the card speaks with the voice of its own character.
  return {row.voiceCharaid != 0 ? row.voiceCharaid : row.charaid, row.voiceCostumeid, row.voiceVariationid};
}

// The number alone tells which table to ask. Empty when that table has no such card.
std::optional<CardVoice> VoiceOfCard(int32_t card_id) {
  if (CardId::IsBattle(card_id)) {
    const auto row = BattleCardContainer::Find(card_id);
    return row ? std::optional(VoiceOf(*row)) : std::nullopt;
  }
  const auto row = AssistCardContainer::Find(card_id);
  return row ? std::optional(VoiceOf(*row)) : std::nullopt;
}

// Not negative, so that the remainder taken in PlayVoiceChara can't be negative either.
int32_t DrawRecording() {
  return engine::Random::instance().Int(0, INT32_MAX);
}

} // namespace

// Numbers

int64_t CharaVoiceIds::GetCharaVoiceIDFromCardID(int32_t card_id, int32_t voice_category_id) {
  const std::optional<CardVoice> voice = VoiceOfCard(card_id);
  if (!voice) return -1;
  const auto settings = CharaVoiceSettingsContainer::Find(voice_category_id);
  // A category without settings keeps both costume and variation. With settings, a part that does
  // not apply becomes 0, which stands for the plain voice.
  const bool hasCostume = !settings || settings->applyCostume, hasVariation = !settings || settings->applyVariation;
  return GetCharaVoiceID(voice->chara, hasCostume ? voice->costume : 0, hasVariation ? voice->variation : 0,
                         voice_category_id);
}

int64_t CharaVoiceIds::GetCharaVoiceCommonIDFromCardID(int32_t card_id, int32_t voice_category_id) {
  const std::optional<CardVoice> voice = VoiceOfCard(card_id);
  // The common number is made without costume and variation, so cards of one speaker share it. An
  // unknown card gives -1.
  return voice ? GetCharaVoiceCommonID(voice->chara, voice_category_id) : -1;
}

// Voices of characters

void SoundManagerEx::PlayVoiceChara(int64_t voice_id, int voice_chara_flag, SoundCallback cb) {
  // The number already names one recording. ForcePlayID keeps its parts untouched: nothing is set
  // to 0 and no recording is drawn.
  const Voice voice = TieCharaVoiceID(voice_id);
  PlayVoiceChara(voice.chara, voice.costume, voice.variation, voice.category, voice_chara_flag | ForcePlayID,
                 std::move(cb));
}

void SoundManagerEx::PlayVoiceChara(int32_t chara_id, int32_t voice_category_id, int voice_chara_flag,
                                    SoundCallback cb) {
  PlayVoiceChara(chara_id, 0, 0, voice_category_id, voice_chara_flag, std::move(cb));
}

void SoundManagerEx::PlayVoiceChara(int32_t chara_id, int32_t costume_id, int32_t variation_id,
                                    int32_t voice_category_id, int voice_chara_flag, SoundCallback cb) {
  const int32_t line = voice_category_id / 10'000 * 10'000;
  auto settings = CharaVoiceSettingsContainer::Find(line);
  // Settings of the line win; those of the exact category count only when the line has none. If
  // both are missing, a default row supplies the rules.
  if (!settings) settings = CharaVoiceSettingsContainer::Find(voice_category_id);
  const CharaVoiceSettingsRow rules = settings ? *settings : CharaVoiceSettingsRow();

  Voice voice{chara_id, costume_id, variation_id, voice_category_id};
  if (!(voice_chara_flag & ForcePlayID)) {
    if (!rules.applyCostume || voice_chara_flag & IgnoreCostumeID) voice.costume = 0;
    if (!rules.applyVariation || voice_chara_flag & IgnoreVariationID) voice.variation = 0;
    // Only a category that is a whole line needs a recording. One such as 4160003 has chosen its
    // own.
    if (voice_category_id == line) {
      // With randomKeep the shared draw is used, so repeated calls pick the same recording until
      // UpdateVoiceCharaRandom makes a new draw.
      const int32_t drawn = rules.randomKeep ? voiceCharaRandomSeed_ : DrawRecording();
      // Recordings count from 1. With three of them a draw of 7 gives 7 % 3 + 1 = 2, so 4160000
      // becomes 4160002. Fewer than two skip the remainder, which also keeps a randomNum of 0 from
      // dividing by zero.
      voice.category += rules.randomNum < 2 ? 1 : drawn % rules.randomNum + 1;
    }
  }
  // Needs the final parts, so it has to follow the choices above.
  const int64_t directory = GetCharaVoiceDirectoryID(voice.chara, voice.costume, voice.variation, voice.category);
  if (voice.variation != 0 && isMissingVariationVoice(directory, voice_category_id)) {
    // Falls back to the plain voice, without costume too. It passes the category it was given, so
    // a line may draw anew. The second call has variation 0 and can't come here again, which ends
    // the recursion.
    return PlayVoiceChara(chara_id, voice_category_id, voice_chara_flag, std::move(cb));
  }
  const bool isSingle = rules.playSingle || voice_chara_flag & PlaySingleOn;
  // Has to be read before the callback is moved into the function below.
  const engine::Tracked* owner = cb.Owner();
  const auto started = [this, isSingle, cb = std::move(cb)](const SoundHandler& handler) {
    // The earlier single voice is stopped once the new one has a player. If the new one fails to
    // start, the old one goes on.
    if (isSingle && handler.soundPlayer) {
      singlePlayVoice_.Stop();
      singlePlayVoice_ = handler;
    }
    cb(handler);
  };
  const auto [chara, costume, variation, category] = voice;
  // The last seven digits of the category end the name: character 12 without costume or variation
  // and category 4160002 give vc_chara_012000004160002. The request belongs to the callback's
  // owner, or to the manager when there is none.
  PlayVoice(Format("xor/dir/voice_chara/{0:D10}/vc_chara_{1:D3}{2:D3}{3:D2}{4:D7}", directory, chara, costume,
                   variation, category % 10'000'000),
            {owner ? owner : this, started});
}

// Voices of cards

template <class Row>
void SoundManagerEx::PlayVoiceOfRow(const Row* row, int32_t voice_category_id, int voice_chara_flag, SoundCallback cb) {
  // The callback runs even when there is nothing to play, with an empty handler, so a caller that
  // waits for it can go on.
  if (!row || row->voiceDisabled) return cb({});
  const CardVoice voice = VoiceOf(*row);
  PlayVoiceChara(voice.chara, voice.costume, voice.variation, voice_category_id, voice_chara_flag, std::move(cb));
}

void SoundManagerEx::PlayVoiceCharaCard(const BattleCardRow* row, int32_t voice_category_id, int voice_chara_flag,
                                        SoundCallback cb) {
  PlayVoiceOfRow(row, voice_category_id, voice_chara_flag, std::move(cb));
}

void SoundManagerEx::PlayVoiceCharaCard(const AssistCardRow* row, int32_t voice_category_id, int voice_chara_flag,
                                        SoundCallback cb) {
  PlayVoiceOfRow(row, voice_category_id, voice_chara_flag, std::move(cb));
}

// A card missing from its table arrives as a null row and ends in the empty handler of
// PlayVoiceOfRow.
void SoundManagerEx::PlayVoiceCharaCard(int32_t card_id, int32_t voice_category_id, int voice_chara_flag,
                                        SoundCallback cb) {
  if (CardId::IsBattle(card_id)) {
    PlayVoiceCharaCard(BattleCardContainer::Find(card_id), voice_category_id, voice_chara_flag, std::move(cb));
  } else {
    PlayVoiceCharaCard(AssistCardContainer::Find(card_id), voice_category_id, voice_chara_flag, std::move(cb));
  }
}

void SoundManagerEx::LoadVoiceCharaCard(const BattleCardRow* row, int32_t voice_category_id, int voice_chara_flag,
                                        AssetLoader* replace_loader) {
  // Loading runs through the same code as playing, so the rules for costume, variation and
  // fallback can't drift apart. The two values hold until this function returns. For lines with
  // randomKeep a later playing picks the recording loaded here, as long as no new draw comes
  // between.
  const engine::ScopedValue onlyLoads(loadOnly_, true);
  const engine::ScopedValue through(replaceLoader_, replace_loader);
  PlayVoiceCharaCard(row, voice_category_id, voice_chara_flag);
}

void SoundManagerEx::LoadVoiceCharaCard(int32_t card_id, int32_t voice_category_id, int voice_chara_flag,
                                        AssetLoader* replace_loader) {
  const engine::ScopedValue onlyLoads(loadOnly_, true);
  const engine::ScopedValue through(replaceLoader_, replace_loader);
  PlayVoiceCharaCard(card_id, voice_category_id, voice_chara_flag);
}

void SoundManagerEx::PlayVoiceCharaProfile(int32_t voice_category_id, int voice_chara_flag, SoundCallback cb) {
  constexpr std::string_view key = "select_profile_cardid";
  if (!UserAccount::isValid()) return cb({});
  // The saved card bridges the time until the user's data has arrived.
  int32_t card_id = PlayerPrefsWrapper::GetInt(key);
  // Once the data is there it wins, and it is saved just when it differs, so that the next start
  // begins with it.
  if (UserAccount::instance()->userinfo && UserAccount::instance()->userProfileCardId() != card_id) {
    card_id = UserAccount::instance()->userProfileCardId();
    PlayerPrefsWrapper::SetInt(key, card_id);
  }
  const std::optional<CardVoice> voice = VoiceOfCard(card_id);
  // An unknown card and a row without a character both end up as 0 and share the default below.
  int32_t chara_id = voice ? voice->chara : 0;
  if (chara_id == 0) chara_id = SoundSettings::Current().defaultProfileVoiceCharaID;
  PlayVoiceChara(chara_id, voice_category_id, voice_chara_flag, std::move(cb));
}

// Until this is called again, lines with randomKeep stay on the recording that this draw selects.
void SoundManagerEx::UpdateVoiceCharaRandom() {
  voiceCharaRandomSeed_ = DrawRecording();
}

// Other voices

std::string SoundManagerEx::PlayVoiceStory(int32_t script_id, int32_t talk_id, int32_t voice_input, SoundCallback cb) {
  std::string path;
  if (voice_input == 1) {
    const std::string bundle = Format("xor/dir/voice_story/{0:D9}", script_id);
    const AssetLoadManager* assets = AssetLoadManager::instance().Get();
    const AsciiString name(bundle);
    // A bundle that is not on the device yet counts as no voice, so the story goes on silently and
    // does not wait for a download. Script 12 with talk 3 would give vc_story_000000012_003 in the
    // bundle 000000012.
    if (assets && assets->CheckBundleExist(name) && assets->CheckBundleDownloaded(name)) {
      path = bundle + Format("/vc_story_{0:D9}_{1:D3}", script_id, talk_id);
    }
  } else if (voice_input != 0) {
    path = Format("xor/one/voice_story_generic/vc_story_{0:D9}", voice_input);
  }
  if (path.empty()) {
    cb({});
  } else {
    // The path is copied and not moved because it is still returned below.
    PlayVoice(path, std::move(cb));
  }
  return path;
}

void SoundManagerEx::PlayVoiceEmote(int32_t id, SoundCallback cb) {
  PlayVoice(Format("xor/one/voice_emote/vc_emote_{0:D8}", id), std::move(cb));
}

// What a battle needs to have at hand

void SoundManagerEx::CheckAddFilesCard(AssetBundleFiles& files, int32_t chara_id, int32_t costume_id,
                                       int32_t variation_id) {
  // PlayVoiceChara may drop the costume, the variation or both, depending on rules, flags and
  // missing recordings. Which it will be is open here, so the four combinations are named.
  const std::pair<int32_t, int32_t> voices[] = {{costume_id, variation_id}, {0, variation_id}, {costume_id, 0}, {0, 0}};
  for (const auto& [costume, variation] : voices) {
    // Ten digits, like the directory in PlayVoiceChara: character 12, costume 3 and variation 1
    // give 0120030140.
    files.Add(Format("xor/dir/voice_chara/{0:D3}{1:D3}{2:D2}40", chara_id, costume, variation));
  }
}

void SoundManagerEx::CheckAddFilesCard(AssetBundleFiles& files, const BattleCardRow* row) {
  // A null row adds nothing, so an empty place in a team needs no test by the caller.
  if (row) CheckAddFilesCard(files, row->charaid, row->voiceCostumeid, row->voiceVariationid);
}

void SoundManagerEx::CheckAddFilesCard(AssetBundleFiles& files, const AssistCardRow* row) {
  if (row) CheckAddFilesCard(files, row->charaid, row->voiceCostumeid, row->voiceVariationid);
}
