#pragma once

#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"
#include "game/gacha/GachaDirectionSettings.h"
#include "pages/gacha/GachaDirectionCuts.h"
#include "sound/SoundHandler.h"
#include "ui/WidgetClasses.h"

class EffectCtrl;

// Presents a draw: somebody brings the register, a tap opens it, a letter lands for each card, and one after the other
// they tell who comes. It stands in the scene that the page GachaDirection loads, and serves one draw. Whatever is
// missing counts as ended, and skipping ends every wait: the player has paid, and always comes to the cards.
//
// GachaDirectionManager.cpp has its set-up and what it does each frame, GachaDirectionSteps.cpp the single steps,
// GachaDirectionRegister.cpp and GachaDirectionLetters.cpp put them in order.
class GachaDirectionManager : public ComponentSingleton<GachaDirectionManager> {
 public:
  using Detail = gacah_direction_settings::GachaDirectionRewardDetail;
  using Fade = gacha_cuts::Fade;
  using Part = engine::Ref<engine::SceneObject>;
  using Parts = std::vector<Part>;

  // The page that shows it.
  class IUIListener {
   public:
    virtual void StartBinderTap() = 0; // says that a tap is awaited
    virtual engine::Graphic* GetFader() = 0;
    virtual engine::Graphic* GetSkipFader() = 0;
    virtual engine::SceneObject& GetEffectParent() = 0;
    virtual engine::RectTransform* GetFilesRoot() = 0;
    virtual const std::vector<engine::Ref<engine::RectTransform>>& GetFiles() = 0; // by rarity, then that of festivals
    virtual engine::SceneObject* GetSkip() = 0;
    virtual void SetShortcutTapWait() = 0;
    virtual bool IsShortcutTapWait() = 0; // until the player taps
    virtual void SetFirstCutSerif(const std::string& str) = 0;
    virtual engine::Task<> StartSerif(Detail detail) = 0; // ends when the line is there
    virtual bool IsWaitSerif() = 0;
    virtual void EndSerif() = 0;
    virtual engine::Task<> StartProfile(Detail detail) = 0;
    virtual bool IsWaitProfile() = 0;
    virtual void EndProfile() = 0;
    virtual void EndDirection() = 0; // it is over

   protected:
    ~IUIListener() = default;
  };

  // The fades between a letter, the line, the special skill and the profile of its card.
  struct CardFades {
    Fade fade4, fade5, fadeSp, fadeSpEnd;
  };

  gacha_cuts::FirstCut firstCut;
  Fade fade1;
  gacha_cuts::BinderCut binderCut;
  Fade fade2;
  gacha_cuts::FilesCut filesCut;
  Fade fade3;
  gacha_cuts::FileCut fileCut;
  gacha_cuts::RarityupCut rarityupCut;
  // These may name templates of effects: each gets a copy here.
  Part commonBGObj;
  Parts binderLogoObjs; // by BinderLogoType
  std::vector<gacha_cuts::BinderTapFx> binderTapFxs;
  Parts binderOpenObjs;
  Part filesBGObj;
  Parts fileLandObjs, fileBGObjs, fileRarityupBGObjs, fileRarityupUIObjs, profileObjs; // by RarityIndex
  float rarityupFileChangeTime = 0;
  float rarityupFileChangeTimeSR = 0;
  Part srUIObj;

  gacah_direction_settings::GachaDirectionSettings settings;
  bool tapWait = false; // the page ends it

  // Ends when all are there, with the screen covered.
  engine::Task<> Setup(engine::Ref<IUIListener> listener, engine::Ref<AssetLoader> loader,
                       gacah_direction_settings::GachaDirectionSettings draw, CardFades fades, float serifTime);
  void SortEffects(const engine::Canvas& page); // among its widgets
  void Play();
  void Skip(); // up to the next card that must be seen
  void StopVoice();

  void OnCreated() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnTeardown() override;

  COMPONENT(GachaDirectionManager, ComponentSingleton<GachaDirectionManager>, firstCut, fade1, binderCut, fade2,
            filesCut, fade3, fileCut, rarityupCut, commonBGObj, binderLogoObjs, binderTapFxs, binderOpenObjs,
            filesBGObj, fileLandObjs, fileBGObjs, fileRarityupBGObjs, fileRarityupUIObjs, profileObjs,
            rarityupFileChangeTime, rarityupFileChangeTimeSR, srUIObj)

 private:
  using RarityIndex = gacah_direction_settings::RarityIndex;

  // Set-up
  void OwnEffect(Part& effect);
  engine::Task<> DoLoadPresenter(size_t index, engine::Ref<AssetLoader> loader);
  void SetupPresenter(gacha_cuts::Chara& chara, CharaModel& model);
  void SetupStageParts();
  void MoveCamera() const;
  void MoveLips();

  // Steps
  engine::Task<> DoWait(float time, bool check_shortcut = false);
  engine::Task<> DoPlaySE(gacha_cuts::Se se);
  engine::Task<> DoFadeOut(Fade fade, bool is_instant = false);
  engine::Task<> DoFadeIn(Fade fade);
  void StartFadeIn(const Fade& fade);
  engine::Task<> DoPP(gacha_cuts::PP pp);
  engine::Task<> DoVibration(int32_t count, float interval);
  engine::Task<> DoPlayVoice();
  engine::Task<> DoRareMotion();
  engine::Task<> DoSkip();
  engine::Task<> DoWaitEnd(engine::Ref<engine::Animator> animator);
  engine::Task<> DoWaitEnd(engine::Ref<EffectCtrl> effect);
  engine::Ref<EffectCtrl> ShowEffect(const Part& effect, bool isOnPage = false);

  // The register
  engine::Task<> DoPlay();
  engine::Task<> DoDirection();
  engine::Task<> DoFirstCut();
  void ShowPresenters();
  void HideStage();
  void ChangeToBinder();
  engine::Task<> DoBinderCut();
  engine::Task<> DoBinderTap();

  // The letters
  engine::Task<> DoPlaceFiles();
  static std::vector<engine::Vector2> PlacesOf(size_t count, const engine::Vector2& distance);
  engine::Task<> DoFilesAnim();
  engine::Task<> DoPlaceFile(RarityIndex rarity, bool is_festival, engine::Vector2 pos);
  engine::RectTransform* FileAt(size_t index) const;
  engine::RectTransform* CreateFile(RarityIndex rarity, bool is_festival);
  engine::Task<> DoCard(size_t index);
  engine::Task<> DoZoomFile(size_t index);
  engine::Task<RarityIndex> DoRarityups(size_t index);
  engine::Task<> DoRarityup(size_t index, RarityIndex next_rarity, bool is_festival);
  engine::Task<> DoSerif(Detail detail);
  engine::Task<> DoSpecial();
  engine::Task<> DoProfile(Detail detail, bool isTop);
  void HideFile(size_t index);
  void HideRarityups() const;
  void SkipUpTo(const Detail& next);
  void EnableSkip(bool isEnabled) const;

  engine::Ref<IUIListener> listener_;
  CardFades fades_;
  float serifTime_ = 2;
  engine::Hold cover_; // of the whole screen, until the first cut begins
  bool skip_ = false;
  engine::TaskHandle skipping_;
  engine::TaskHandle fadeIn_;
  engine::TaskHandle voice_;
  SoundHandler voiceSoundHandler_;
  bool isWaitVoice_ = false; // a second clip follows
  engine::Ref<engine::SceneObject> hand_;
  std::vector<engine::Ref<engine::RectTransform>> files_; // fewer than cards when their landing was skipped
  Parts landings_;
  std::vector<engine::Ref<EffectCtrl>> effects_; // of the scene: this moves them
};
