#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/story/script/AdventurePlayer.h"
#include "game/story/script/AdventureTalkInCmds.h"
#include "game/story/script/IAdventureUIFacade.h"
#include "game/story/script/TalkMarkup.h"
#include "records/enums/Adventure.h"
#include "sound/OneVoice.h"
#include "ui/navigation/Page.h"

class AdventureFacadeMock;
class AdventureModal;
class CardFullImage;
class IAdventureFacade;
class ItemIcon;

// Where stories are told: who speaks and what, choices, pictures, the small menu, and the dark that tutorials lay
// around a button. It opens above all pages, lets a script play, and goes when that is over.
//
// A script that tells a story has the stage of stories behind it and hides the pages below. One that plays a battle
// stands above that battle, one that explains a page above that page, which stays in sight and can be touched.
//
// AdventureMessages.cpp shows what is said, AdventurePictures.cpp all else that scripts show.
class AdventureTop : public Page, public IAdventureUIFacade, public AdventureTalkInCmds::ILipFacade {
 public:
  using Started = engine::Callback<void()>;
  // Also after a story that was skipped. False when there was nothing to tell, or an explanation was broken off.
  using Ended = engine::Callback<void(bool is_success)>;
  using LogList = std::vector<TalkTextData::TalkItem>;

  static constexpr std::string_view UNKNOWN_CHARACTER_NAME = "？？？";

  static void PlayAdventure(int32_t script_id, const Started& on_start, const Ended& on_end);
  static void PlayAdventure(const std::string& script_name, const Started& on_start, const Ended& on_end);
  static void PlayTutorialAdventure(int32_t script_id, const Started& on_start, const Ended& on_end);
  // One that begins by itself, as those of advertisements do: it goes on without touches when is_auto is set.
  static void PlayTutorial(int32_t story_id, const Started& on_start, const Ended& on_end, bool is_auto);
  static bool IsPlaying();
  static void Interruption();
  static void Skip();
  // The background of some battles stays when such a script is over.
  static inline bool isNotResetSceneInPageOnAdventure = false;
  // Leads from a battle that a story's script has played back to the stories. Battles enter it.
  static inline void (*leaveBattle)(int32_t story_id) = nullptr;

  // With the player's name, and the words for the player's figure.
  static std::string ConvertMessageText(std::string text);
  // "vc_chara_...", "vc_emote_..." or "vc_story_..."; silent for any other name.
  static void PlayVoice(const std::string& voice_name, const SoundCallback& cb);

  // The menu
  engine::Ref<engine::SceneObject> go_MenuTop, go_MenuBtnTop, go_MenuListTop, go_IconDefault, go_IconAuto;
  // What is said
  engine::Ref<engine::SceneObject> go_MessageTop, go_MainMessageTop, go_FullMessageTop, go_RoomTalkTextTop;
  engine::Ref<engine::SceneObject> go_TalkNext; // a touch goes on
  engine::Ref<RichText> txt_NameText, txt_TalkText_01, txt_TalkText_02, txt_RoomTalkText;
  std::vector<engine::Ref<RichText>> txt_FullTextLineList;
  engine::Ref<engine::SceneObject> go_ChoicesTop;
  engine::Ref<engine::Text> txt_ChoiceA, txt_ChoiceB, txt_ChoiceC;
  // What is shown
  engine::Ref<engine::SceneObject> go_ItemTop, go_CharaImageTop, go_ImageTop, go_BackImageTop, go_TutorialGrayScale;
  engine::Ref<ItemIcon> cmp_ItemIcon;
  engine::Ref<SplitAlphaImage> img_CharaImage, img_SpriteImage;
  engine::Ref<SplitAlphaRawImage> img_TipsImage;
  engine::Ref<engine::SceneObject> go_CardFullImageTop;
  engine::Ref<CardFullImage> cmp_CardFullImage;
  engine::Ref<ImageEx> img_FadeImage;
  engine::Ref<RawImageEx> img_MovieImage;
  engine::Ref<engine::SceneObject> go_Blocker;
  engine::Ref<AdventureModal> cmp_ModalTop;

  AdventureTop();
  ~AdventureTop() override;

  bool IsAuto() const { return isAuto_; }
  void SetAuto(bool is_auto);
  void StopVoice();

  void Needs(engine::TemplateNeeds& needs);
  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnPageStart() override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  void OnRectSizeChanged() override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }
  void OnLateFrame() override;

  // For scripts
  void SetMessage(int32_t talk_id, const std::string& name, const std::string& text, const std::string& voice_name,
                  bool need_mouth_ctrl, const std::string& cmds) override;
  engine::Task<> DoWaitMessage() override;
  void SetFullMessage(int32_t talk_id, const std::string& text, const std::string& voice_name) override;
  void ClearFullMessage() override;
  void ShowMessage(bool is_show) override;
  void ShowMenu(bool is_show) override;
  void SetTitle(const std::string&) override {}
  ImageEx* GetFadeImage() override { return img_FadeImage.Get(); }
  void SetChoices(const std::vector<std::string>& choices, const engine::Callback<void(int32_t)>& on_select) override;

  void SetViewItem(int32_t item_id) override;
  engine::Task<> DoViewItem() override;
  void SetCardImage(int32_t image_id, int32_t log_image_id) override;
  void SetTipsImage(int32_t tips_id, bool is_show_bg) override;
  engine::Task<> DoWaitTapImage() override;
  void SetTipsSize(const engine::Vector2& size) override;
  void SetTipsPos(const engine::Vector2& pos) override;
  void SetTipsImageParent(int32_t target) override;
  void SetSpriteImage(const AssetPath& asset_path) override;
  SplitAlphaImage* GetSpriteImage() override { return img_SpriteImage.Get(); }
  void SetSpriteImageParent(int32_t target) override;
  void SetCardFullImage(int32_t image_id, bool is_limit_break_max, bool is_show_effect,
                        const engine::Callback<void()>& on_load) override;

  IAdventureModal* GetModal() override;
  void SetPriorityModal(int32_t target) override;
  void SetCanvasSortID(int32_t sort_id) override;
  int32_t GetCanvasSortID() override { return canvasSortId_; }
  void PlayVoice(const std::string& voice_name) override;
  bool blockerFlag() override;
  void SetBlockerFlag(bool is_blocking) override;

  ZunMovie* movieData() override;
  void SetMovieData(ZunMovie* movie) override;
  RawImageEx* GetMovieImage() override { return img_MovieImage.Get(); }
  void OnStopMovie() override;

  void SetRandomMouthWeightScale(const std::string& chara_name, float scale) override;

  COMPONENT_CLASS(AdventureTop, Page)

 private:
  struct Opening;
  static void Open(const Opening& with);
  static AdventureTop* Current();

  // Its life
  void ClearScreen();
  bool IsOrdinary() const;
  void CoverPages();
  engine::Task<> LoadStage();
  void DoWithoutStage();
  void LoseStage();
  engine::Task<> LeaveStage(bool wasInGame, bool wasPageOn);

  // The player's touches
  bool ToggleMenu(PageEvent& ev);
  void SwitchMenu(bool is_open);
  bool ToggleAuto(PageEvent& ev);
  bool OnTap(PageEvent& ev);
  bool HideWindow(PageEvent& ev);
  void ShowWindow();
  bool OpenLog(PageEvent& ev);
  bool Choose(PageEvent& ev);
  bool AskToSkip(PageEvent& ev);
  bool AskToSkipMovie(PageEvent& ev);
  void OnDeviceKey();
  void Close();
  bool Leave(PageEvent& ev);
  bool IsWindowHidden() const;
  void OnPause(bool is_paused);
  bool HasMovieToSkip() const;
  void EndMovie();

  // What is said
  void NextMessage();
  engine::Task<> DoMessage(std::shared_ptr<const TalkMarkup> markup);
  engine::Task<> DoFullMessage(size_t start, size_t count);
  void Express(const TalkMarkup::Cue& cue);
  bool IsTyping(const engine::Ref<RichText>& text) const;
  bool IsTypingPage() const;
  engine::Task<> DoWaitTapOrTime();
  std::string PlayLine(int32_t talk_id, const std::string& voice_name);
  std::string PlayStoryVoice(int32_t story_id, int32_t talk_id);
  void AddAdventureLog(int32_t talk_id, const std::string& name, const std::string& text, const std::string& voice_name,
                       bool is_player);
  void FindSpeaker(TalkTextData::TalkItem& item) const;

  void SetLayer(const engine::Ref<engine::Component>& image, int32_t target);

  std::unique_ptr<AdventurePlayer> player_;
  std::unique_ptr<AdventureFacadeMock> ownStage_; // where there is none of stories
  IAdventureFacade* stage_ = nullptr;
  engine::Connection stageGone_;
  std::vector<engine::Hold> covered_; // the pages below, unseen until it ends
  engine::Ref<PageBase> mainPage_;    // which starts again then
  bool isTutorial_ = false;
  bool isShowMenu_ = true, isShowMessage_ = true;
  bool isAuto_ = false;
  int32_t canvasSortId_ = 10;

  engine::TaskHandle message_;
  bool isTapped_ = false; // ends the next wait for the player
  int waits_ = 0;         // lines and pictures that are there until the player has seen them
  engine::Callback<void(int32_t)> onChoiceSelect_;
  AdventureTalkInCmds talkCmds_;
  bool needMouthCtrl_ = false;
  OneVoice voice_;
  bool isFullVoice_ = false; // of a story
  std::shared_ptr<LogList> log_ = std::make_shared<LogList>();
  int32_t faceImage_ = 0, logImage_ = 0; // the last ones that a script showed

  engine::Ref<ZunMovie> movie_;
  bool isAskingToSkipMovie_ = false;
};
