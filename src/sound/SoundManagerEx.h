#pragma once

#include <array>
#include <string>
#include <string_view>

#include "assets/cache/AssetLoadObject.h"
#include "assets/load/AssetLoadFlag.h"
#include "sound/CharaVoiceIds.h"
#include "sound/DravSoundManager.h"
#include "sound/SoundHandler.h"

class AssetBundleFiles;
struct AssistCardRow;
struct BattleCardRow;

// The sounds of the game: music by its number, effects by name or number, voices by who says what. They are loaded when
// they are first asked for, and kept until the memory is cleared. A callback gets the sound when it starts. That of a
// voice which was never recorded gets an empty handler, so that nobody waits for it.
class SoundManagerEx : public DravSoundManager, public CharaVoiceIds {
 public:
  static engine::Ref<SoundManagerEx> instance() { return InstanceAs<SoundManagerEx>(); }
  static bool isValid() { return bool(instance()); }

  int32_t currentBGMID = -1;  // the last that was asked for; below 1 for none
  bool isSceneSilent = false; // no sounds of what happens on the stage: a direction has its own
  // A battle tells which voices of variations were not recorded for those who fight; the plain ones take their place.
  engine::Callback<bool(int64_t dir_id, int32_t voice_category_id)> isMissingVariationVoice;

  bool isLoading() const;

  // Fades out what plays, for so many seconds, then starts the new piece; an id below 1 ends the music.
  void ChangeBGM(int32_t bgm_id, float volume = 1, float fadeout_time = 1);
  int32_t GetBGMID() const { return currentBGMID; }
  bool isPlayingBGM() const;
  void PlayShotBGM(int32_t bgm_id, SoundCallback cb = nullptr); // once, beside the music

  void PlaySE(std::string_view name, SoundCallback cb = nullptr);
  void PlaySE(int64_t se_id, SoundCallback cb = nullptr);
  void PlaySE(engine::Object* clip, SoundCallback cb = nullptr) { Play(clip, Type::SE2D, nullptr, std::move(cb)); }
  void PlaySE3D(std::string_view name, Master master, SoundCallback cb = nullptr);
  void PlaySE3D(int64_t se_id, Master master, SoundCallback cb = nullptr);
  void PlayVoice(std::string_view path_name, SoundCallback cb = nullptr);
  void PlayVoice3D(std::string_view path_name, Master master, SoundCallback cb = nullptr);

  // By the path of the asset, without its ending.
  void Play(std::string_view path_name, Type type, Master master, SoundCallback cb);
  void Play(engine::Object* clip, Type type, Master master, SoundCallback cb);
  using SoundManager::Play;

  void StopSound(Type type);
  void StopVoice();

  // 0 to 1, for the options.
  void SetBGMVolume(float volume);
  void SetSEVolume(float volume);
  void SetVoiceVolume(float volume);

  void OneShot(const engine::Vector3& position, engine::Object* clip, float volume = 1) override;
  void OneShot(engine::SceneObject* master, engine::Object* clip, float volume = 1) override;
  void OneShot(engine::Object* clip, float volume = 1) override;

  void ClearCache() override;
  void OnCreated() override;

  // Voices

  enum VoiceCharaFlag : uint8_t {
    None = 0,
    ForcePlayID = 1,       // costume, variation and index as they are given
    IgnoreCostumeID = 2,   // the voice of the first costume
    IgnoreVariationID = 4, // the plain voice
    PlaySingleOn = 8,      // no other voice that speaks alone goes on
  };

  void PlayVoiceChara(int64_t voice_id, int voice_chara_flag = None, SoundCallback cb = nullptr);
  void PlayVoiceChara(int32_t chara_id, int32_t costume_id, int32_t variation_id, int32_t voice_category_id,
                      int voice_chara_flag = None, SoundCallback cb = nullptr);
  // As the character usually looks.
  void PlayVoiceChara(int32_t chara_id, int32_t voice_category_id, int voice_chara_flag = None,
                      SoundCallback cb = nullptr);
  // By the voice of a card; silent for one that has none.
  void PlayVoiceCharaCard(const BattleCardRow* row, int32_t voice_category_id, int voice_chara_flag = None,
                          SoundCallback cb = nullptr);
  void PlayVoiceCharaCard(const AssistCardRow* row, int32_t voice_category_id, int voice_chara_flag = None,
                          SoundCallback cb = nullptr);
  void PlayVoiceCharaCard(int32_t card_id, int32_t voice_category_id, int voice_chara_flag = None,
                          SoundCallback cb = nullptr);
  // Only loads it, where given through another loader than the manager's.
  void LoadVoiceCharaCard(const BattleCardRow* row, int32_t voice_category_id, int voice_chara_flag = None,
                          AssetLoader* replace_loader = nullptr);
  void LoadVoiceCharaCard(int32_t card_id, int32_t voice_category_id, int voice_chara_flag = None,
                          AssetLoader* replace_loader = nullptr);
  // The character on the player's profile.
  void PlayVoiceCharaProfile(int32_t voice_category_id, int voice_chara_flag = None, SoundCallback cb = nullptr);
  // Answers the path of what it plays; empty when the story has no such voice here.
  std::string PlayVoiceStory(int32_t script_id, int32_t talk_id, int32_t voice_input, SoundCallback cb = nullptr);
  void PlayVoiceEmote(int32_t id, SoundCallback cb = nullptr);

  // Voices that are drawn by chance stay the same until this is called: at every change of the scene.
  void UpdateVoiceCharaRandom();

  // Adds the bundles with the battle voices of a card to what is to be fetched.
  static void CheckAddFilesCard(AssetBundleFiles& files, int32_t chara_id, int32_t costume_id, int32_t variation_id);
  static void CheckAddFilesCard(AssetBundleFiles& files, const BattleCardRow* row);
  static void CheckAddFilesCard(AssetBundleFiles& files, const AssistCardRow* row);

  COMPONENT(SoundManagerEx, DravSoundManager)

 private:
  engine::Task<> TellMissingVoice(AssetLoadObject::Var load, SoundCallback cb);
  engine::Task<> _LoadBGM(engine::Ref<AssetLoader> loader, float volume, float fadeout_time);
  template <class Row>
  void PlayVoiceOfRow(const Row* row, int32_t voice_category_id, int voice_chara_flag, SoundCallback cb);

  engine::Ref<AssetLoader> soundLoader_;              // of effects and voices
  std::array<engine::Ref<AssetLoader>, 2> bgmLoader_; // in turn: the old piece fades out while the new one loads
  int bgmIndex_ = 0;
  uint32_t bgmChange_ = 0; // counts the pieces that were asked for
  int32_t voiceCharaRandomSeed_ = 0;
  SoundHandler singlePlayVoice_;
  bool loadOnly_ = false;
  AssetLoader* replaceLoader_ = nullptr;
  engine::Connection volumes_;
};
