/*
 * Carries one story from the call to its end. The static functions pack an Opening into an event
 * and let the skit context open the page; OnInitialize takes it out, loads the script, covers the
 * pages below and gets a stage, and OnPageStart lets the player begin. The end of the script and
 * the touches come in as page events, which OnEvent leads to their methods. "[BACK]" closes the
 * page, OnFinalize uncovers and restarts what lay below, and the id of the closing event tells the
 * caller how it went.
 */
#include "shared/story/AdventureTop.h"

#include "assets/load/AssetLoader.h"
#include "core/device/ApplicationPause.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TextTables.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/GameManager.h"
#include "game/story/ISeenAgain.h"
#include "game/story/StoryManager.h"
#include "game/story/StoryUtility.h"
#include "settings/GlobalSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/icons/CardFullImage.h"
#include "shared/icons/ItemIcon.h"
#include "shared/room/RoomCharaManager.h"
#include "shared/room/RoomStageManager.h"
#include "shared/story/AdventureModal.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/GachaScene.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "stage/story/AdventureFacade.h"
#include "stage/story/AdventureFacadeMock.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"
#include "ui/root/UIUtility.h"
#include "ui/text/RichText.h"
#include "ui/tweens/ShowAtRest.h"

COMPONENT_FIELDS(AdventureTop, go_MenuTop, go_MenuBtnTop, go_MenuListTop, go_IconDefault, go_IconAuto, go_MessageTop,
                 go_MainMessageTop, go_FullMessageTop, go_RoomTalkTextTop, go_TalkNext, txt_NameText, txt_TalkText_01,
                 txt_TalkText_02, txt_RoomTalkText, txt_FullTextLineList, go_ChoicesTop, txt_ChoiceA, txt_ChoiceB,
                 txt_ChoiceC, go_ItemTop, go_CharaImageTop, go_ImageTop, go_BackImageTop, go_TutorialGrayScale,
                 cmp_ItemIcon, img_CharaImage, img_SpriteImage, img_TipsImage, go_CardFullImageTop, cmp_CardFullImage,
                 img_FadeImage, img_MovieImage, go_Blocker, cmp_ModalTop)

using engine::Until;

namespace {

constexpr size_t fullTextLines = 8;
constexpr int32_t notRead = 1; // the id of the event that closes a page without a story, or one that was broken off

bool IsThere(const PageContextBase* context) {
  return context && context->isActive();
}

// The pages stay hidden as long as the Hold is kept. CoverPages puts it into covered_, and
// clearing that list shows them again; a context that has gone meanwhile is passed over.
engine::Hold HidePages(PageContextBase& context) {
  context.hierarchy.Hide();
  return engine::Hold([pages = engine::Ref<PageContextBase>(&context)] {
    if (pages) pages->hierarchy.Show();
  });
}

// Hides the canvas of one page and not its whole context, so a page that opens there later can be
// seen.
engine::Hold HidePage(const CanvasItem& canvas) {
  canvas.SetVisible(false);
  return engine::Hold([canvas] {
    if (canvas.isValid()) canvas.SetVisible(true);
  });
}

} // namespace

// Both stand here and not in the header, where AdventureFacadeMock is only declared: the
// unique_ptr needs the whole type to delete it.
AdventureTop::AdventureTop() = default;
AdventureTop::~AdventureTop() = default;

void AdventureTop::Needs(engine::TemplateNeeds& needs) {
  needs.List(txt_FullTextLineList, fullTextLines);
}

// For all who tell stories

struct AdventureTop::Opening {
  int32_t id = 0;
  std::string scriptName; // instead of the id
  // With this set, a script that was broken off ends with false; without it, with true.
  bool isTutorial = false;
  bool isAuto = false;
  Started onStart;
  Ended onEnd;
};

void AdventureTop::Open(const Opening& with) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(with);
  // Comes before anything is loaded, so a caller hears of a start even when there turns out to be
  // no script.
  with.onStart();
  PageManager& pages = *PageManager::instance();
  // An id of 0 gives the caller true, notRead gives false.
  pages.skitContext->Change("AdventureTop", ev.obj(),
                            {&pages, [end = with.onEnd](PageEvent& closed) { end(closed.id != notRead); }});
}

void AdventureTop::PlayAdventure(int32_t script_id, const Started& on_start, const Ended& on_end) {
  Open({.id = script_id, .onStart = on_start, .onEnd = on_end});
}

void AdventureTop::PlayAdventure(const std::string& script_name, const Started& on_start, const Ended& on_end) {
  Open({.scriptName = script_name, .onStart = on_start, .onEnd = on_end});
}

void AdventureTop::PlayTutorialAdventure(int32_t script_id, const Started& on_start, const Ended& on_end) {
  Open({.id = script_id, .isTutorial = true, .onStart = on_start, .onEnd = on_end});
}

// Leaves isTutorial unset, so a story that is broken off still ends with true, unlike in
// PlayTutorialAdventure.
void AdventureTop::PlayTutorial(int32_t story_id, const Started& on_start, const Ended& on_end, bool is_auto) {
  Open({.id = story_id, .isAuto = is_auto, .onStart = on_start, .onEnd = on_end});
}

// Null when there is no manager, no skit context or no such page, so the static functions below
// can be called at any time.
AdventureTop* AdventureTop::Current() {
  const auto pages = PageManager::instance();
  return pages && pages->skitContext ? pages->skitContext->FindPage<AdventureTop>() : nullptr;
}

bool AdventureTop::IsPlaying() {
  const AdventureTop* page = Current();
  return page && page->player_ && page->player_->isPlaying();
}

void AdventureTop::Interruption() {
  if (const AdventureTop* page = Current(); page && page->player_) page->player_->Interruption();
}

void AdventureTop::Skip() {
  if (const AdventureTop* page = Current(); page && page->player_) page->player_->Skip();
}

// Its life

bool AdventureTop::IsOrdinary() const {
  // True for a story with a stage of its own, neither in a battle nor above a page. It is false as
  // long as there is no player_, so before OnInitialize has made it and after OnFinalize has
  // dropped it.
  return player_ && !player_->isInGameAdventure() && !player_->isPageOnAdventure();
}

engine::Task<> AdventureTop::OnInitialize(PageEvent& ev) {
  const Opening with = ev.Take<Opening>();
  isTutorial_ = with.isTutorial;
  // Loading takes a while, so what the last script or the template left is cleared before the
  // first wait.
  ClearScreen();
  SetAuto(with.isAuto);
  player_ = std::make_unique<AdventurePlayer>(&Object().GetOrAdd<AssetLoader>());
  with.scriptName.empty() ? player_->LoadAdventure(with.id) : player_->LoadAdventure(with.scriptName);
  co_await Until([this] { return !player_->isLoading(); });
  // Nothing is covered or loaded yet; OnPageStart closes the page again.
  if (!player_->hasScript()) co_return;

  UIManager& ui = *UIManager::instance();
  const auto isFaded = [&ui] { return !ui.isFadeAnimPlaying(); };
  // A script that explains a page leaves that page in sight, so it neither fades nor covers
  // anything.
  const bool isFading = !player_->isPageOnAdventure();
  engine::Hold cover = isFading ? ui.HoldCover() : engine::Hold();
  if (isFading) {
    // The screen has to be dark before pages vanish, and the main context has to be done changing,
    // for CoverPages remembers its top page.
    co_await Until(isFaded);
    PageContextBase& main = *PageManager::instance()->mainContext;
    co_await Until([&main] { return !main.isChanging; });
    CoverPages();
  }
  Show(go_MenuTop, IsOrdinary());
  ApplicationPause::AddComponentTo(Object(), {this, &AdventureTop::OnPause});
  co_await LoadStage();
  // A whole script closes with 0. One that was broken off closes with 0 too, except in a tutorial,
  // where it is notRead.
  player_->SetOnEndAdventure(
      {this, [this](bool isWhole) { PostEvent("[BACK]", isWhole || !isTutorial_ ? 0 : notRead); }});
  // The cover goes only when the stage is there, and the wait keeps the page from starting behind
  // the fade.
  if (isFading) {
    cover.GiveBack();
    co_await Until(isFaded);
  }
}

void AdventureTop::ClearScreen() {
  for (const auto& hidden : {go_MainMessageTop, go_FullMessageTop, go_RoomTalkTextTop, go_ItemTop, go_ChoicesTop,
                             go_CardFullImageTop, go_CharaImageTop, go_MenuListTop}) {
    Hide(hidden);
  }
  constexpr float secondsPerLetter = 0.04f;
  std::vector<engine::Ref<RichText>> read = txt_FullTextLineList;
  read.insert(read.end(), {txt_TalkText_01, txt_TalkText_02});
  for (const auto& text : read) {
    // At 0.04 seconds a letter, a line of 50 letters takes two seconds.
    if (text) text->settings.timePerCharacter = secondsPerLetter;
  }
  for (const auto& text : {txt_NameText, txt_TalkText_01, txt_TalkText_02, txt_RoomTalkText}) text->SetText("");
  ClearFullMessage();
  // Called by hand so that the scale is right before the first change of size.
  OnRectSizeChanged();
  cmp_CardFullImage->Initialize();
}

// Films and whole cards are stretched over the screen as those of 16:9 are.
void AdventureTop::OnRectSizeChanged() {
  const engine::Vector3 scale = UIUtility::ScaleOfWidePicture(Get<engine::RectTransform>()->Size());
  img_MovieImage->Object().SetLocalScale(scale);
  cmp_CardFullImage->Object().SetLocalScale(scale);
}

void AdventureTop::CoverPages() {
  PageManager& pages = *PageManager::instance();
  for (PageContextBase* context : {pages.globalContext, pages.headerContext}) {
    if (IsThere(context)) covered_.push_back(HidePages(*context));
  }
  if (IsOrdinary() && BackGroundManager::isValid()) covered_.push_back(BackGroundManager::instance()->Hide());
  // OnFinalize starts this page again. A script that explains a page never comes here, so
  // mainPage_ stays empty and that page isn't restarted.
  mainPage_ = pages.mainContext->TopPage();
  if (!mainPage_) return;
  // A battle will open its own page there.
  covered_.push_back(IsOrdinary() ? HidePages(*pages.mainContext) : HidePage(mainPage_->hierarchyData->canvasItem));
}

engine::Task<> AdventureTop::LoadStage() {
  // Only an ordinary story loads the scene. Whatever happens here, stage_ points to something
  // afterwards, if need be to the mock.
  if (IsOrdinary()) {
    AssetLoader& loader = Object().GetOrAdd<AssetLoader>();
    loader.LoadScene(AssetPath("xor/one/adventure/adventure_00"), false);
    co_await loader.Wait();
    if (const auto stage = AdventureFacade::instance()) {
      stage_ = stage.Get();
      stageGone_ = stage->onGone.Connect({this, &AdventureTop::LoseStage});
    }
  }
  if (!stage_) DoWithoutStage();
  co_await stage_->OnInitialized();
}

void AdventureTop::DoWithoutStage() {
  // stage_ doesn't own what it points to; ownStage_ keeps the mock alive.
  ownStage_ = std::make_unique<AdventureFacadeMock>();
  stage_ = ownStage_.get();
}

// The game starts anew in the middle of a story.
void AdventureTop::LoseStage() {
  // stage_ is turned away from the lost stage first, since OnFinalize still calls it after the
  // interruption.
  DoWithoutStage();
  if (player_) player_->Interruption();
}

void AdventureTop::OnPageStart() {
  // The page may start more than once; a script that is already playing isn't begun again.
  if (!player_->hasScript()) {
    PostEvent("[BACK]", notRead);
  } else if (!player_->isPlaying()) {
    player_->PlayAdventure(stage_, this);
  }
  GlobalSettings::instance()->SetSleepTimeout(true, SleepMask::skit); // until a touch: some only watch
}

engine::Task<> AdventureTop::OnReturn(PageEvent& ev) {
  // OpenLog paused the player, and only the return from the log lets it go on.
  if (ev.page == "AdventureLog") player_->Resume();
  return {};
}

engine::Task<> AdventureTop::OnFinalize(PageEvent&) {
  StopVoice();
  EndMovie();
  GlobalSettings::instance()->SetSleepTimeout(false, SleepMask::skit);
  // LeaveStage needs these answers, and they are gone with the player.
  const bool wasInGame = player_->isInGameAdventure(), wasPageOn = player_->isPageOnAdventure();
  const bool wasThere = player_->hasScript();
  player_ = nullptr;
  // The pages are shown again before the main one is told to start.
  covered_.clear();
  // A page that knows ISeenAgain gets that call in place of a full start.
  if (auto* page = dynamic_cast<ISeenAgain*>(mainPage_.Get())) {
    page->OnSeenAgain();
  } else if (mainPage_) {
    mainPage_->OnPageStart();
  }
  // Otherwise a stage that goes away now would call LoseStage and put a mock in its place.
  stageGone_.Disconnect();
  if (stage_) {
    stage_->DeleteEffect("");
    stage_->OnRelease();
    stage_ = nullptr;
  }
  // Without a script no stage was loaded, so there is none to leave.
  if (wasThere) co_await LeaveStage(wasInGame, wasPageOn);
}

// Who had a stage before the story finds it as it was; that of stories goes.
engine::Task<> AdventureTop::LeaveStage(bool wasInGame, bool wasPageOn) {
  const bool isInRoom = RoomStageManager::isValid() && RoomCharaManager::isValid();
  // The scene of a room or battle stays loaded; only its camera effects are allowed again, and a
  // battle outside a room gets the look of its ground back.
  if (isInRoom || wasInGame) {
    if (RenderManager::isValid()) RenderManager::instance()->DisableCameraEffects(false);
    const auto ground = StageGroundManager::instance();
    if (wasInGame && !isInRoom && ground && ground->sceneSettings) ground->sceneSettings->ApplyPostProcess();
    co_return;
  }
  const bool isInBattle =
      GameManager::isValid() && GameManager::instance()->ingameSection != GameManager::IngameSection::None;
  // A script above a page leaves the scene alone in a battle, while the gacha is shown, or when
  // the flag asks for it. Otherwise the empty scene takes its place.
  if (wasPageOn && (isNotResetSceneInPageOnAdventure || isInBattle || GachaScene::isShown)) co_return;
  co_await engine::World::Current().LoadAndWait("Empty");
  const bool isKept = BackGroundManager::isValid() && BackGroundManager::instance()->isAdvResetDisabled;
  if (InGameQualitySettings::isValid() && !isKept) InGameQualitySettings::instance()->ResetSetting();
}

void AdventureTop::SetAuto(bool is_auto) {
  isAuto_ = is_auto;
  Show(go_IconAuto, is_auto);
  Show(go_IconDefault, !is_auto);
  // Switching off also lets the device sleep again, even where OnPageStart had kept it awake.
  GlobalSettings::instance()->SetSleepTimeout(is_auto, SleepMask::skit); // nobody touches the screen meanwhile
}

void AdventureTop::OnPause(bool is_paused) {
  if (!is_paused) return;
  // Going to the background ends the automatic mode; coming back doesn't restore it.
  if (isAuto_) SetAuto(false);
  if (HasMovieToSkip()) PostEvent("ToMovieSkip");
}

// The player's touches

bool AdventureTop::OnEvent(PageEvent& ev) {
  static const PageActions<AdventureTop> actions{{"Menu", &AdventureTop::ToggleMenu},
                                                 {"Auto", &AdventureTop::ToggleAuto},
                                                 {"BACK_KEY", &AdventureTop::OnDeviceKey},
                                                 {"BLOCKER", &AdventureTop::OnTap},
                                                 {"Hide", &AdventureTop::HideWindow},
                                                 {"Log", &AdventureTop::OpenLog},
                                                 {"Choice", &AdventureTop::Choose},
                                                 {"Skip", &AdventureTop::AskToSkip},
                                                 {"ToMovieSkip", &AdventureTop::AskToSkipMovie},
                                                 {"RoomSkip", &AdventureTop::Close},
                                                 {"[BACK]", &AdventureTop::Leave}};
  // The page's own actions come first, then the modal, then Page; the first that answers true
  // keeps the event from the rest.
  return actions.Run(*this, ev) || cmp_ModalTop->OnEvent(ev) || Page::OnEvent(ev);
}

bool AdventureTop::ToggleMenu(PageEvent&) {
  SwitchMenu(!go_MenuListTop->IsActiveSelf());
  return false;
}

void AdventureTop::SwitchMenu(bool is_open) {
  // A menu that is closed already stays as it is, so ToggleAuto and AskToSkip can close it without
  // asking.
  if (go_MenuListTop->IsActiveSelf() == is_open) return;
  for (const std::string_view motion : {"Open", "Close"}) ShowAtRest(go_MenuListTop, motion);
  // The list is switched in the callback, so that a closing menu isn't gone before its motion is
  // over.
  PlayTweenGroup(go_MenuListTop.Get(), is_open ? "Open" : "Close", true,
                 {this, [this, is_open] { Show(go_MenuListTop, is_open); }});
}

bool AdventureTop::ToggleAuto(PageEvent&) {
  // Above a page this can only switch off.
  SetAuto(!isAuto_ && !player_->isPageOnAdventure());
  SwitchMenu(false);
  return false;
}

void AdventureTop::ShowMenu(bool is_show) {
  Show(go_MenuTop, is_show);
  // Keeps what the script wants. HideWindow leaves it alone, so ShowWindow can bring back just
  // what was there before the player hid it.
  isShowMenu_ = is_show;
}

bool AdventureTop::IsWindowHidden() const {
  const auto isGone = [](const auto& object) { return object && !object->IsActiveSelf(); };
  // A menu that the script itself has hidden doesn't count: isShowMenu_ is false then.
  return IsOrdinary() && ((isShowMenu_ && isGone(go_MenuTop)) || (isShowMessage_ && isGone(go_MessageTop)));
}

bool AdventureTop::HideWindow(PageEvent&) {
  Hide(go_MenuTop);
  Hide(go_MessageTop);
  return false;
}

bool AdventureTop::OnTap(PageEvent&) {
  // The first touch after hiding only brings the window back, and the line stays.
  IsWindowHidden() ? ShowWindow() : NextMessage();
  return false;
}

void AdventureTop::ShowWindow() {
  Show(go_MenuTop, isShowMenu_);
  Show(go_MessageTop, isShowMessage_);
}

// The device's key never ends a story.
void AdventureTop::OnDeviceKey() {
  const auto& sounds = SoundSettings::Current().SE;
  const auto answer = [this](const std::string& sound, std::string_view event) {
    SoundManagerEx::instance()->PlaySE(sound);
    PostEvent(event);
  };
  PageBase* main = PageManager::instance()->mainContext->TopPage();
  // The order matters: a hidden window comes back first, then the menu is switched, and a film is
  // asked about only where neither applies.
  if (IsWindowHidden()) {
    answer(sounds.buttonCancel, "BLOCKER");
  } else if (isShowMenu_ && IsOrdinary()) {
    answer(sounds.buttonTap, "Menu");
  } else if (HasMovieToSkip()) {
    PostEvent("ToMovieSkip");
  } else if (isTutorial_ && main && main->hierarchyData->name == "GachaDirection") {
    main->SendEvent("BACK_KEY");
  }
}

bool AdventureTop::OpenLog(PageEvent& ev) {
  // The page of the log gets the shared list itself. The player rests until OnReturn.
  ev.Give(log_);
  player_->Pause();
  return false;
}

bool AdventureTop::AskToSkip(PageEvent&) {
  // The story stands still behind the question; each answer sets it going again, by Skip or by
  // Resume.
  player_->Pause();
  const engine::Callback<void(bool)> answer(this, [this](bool isYes) { isYes ? player_->Skip() : player_->Resume(); });
  PageManager& pages = *PageManager::instance();
  if (GameManager::isCBT() || isTutorial_) {
    pages.OpenSystemYesNo(Words("tutorial_script", 1), answer);
  } else {
    const int32_t story = StoryManager::instance()->storyId;
    // A story without a summary, or with an empty one, shows a general text instead.
    const auto summary = StorySummaryContainer::Find(story);
    pages.OpenSkipSummary(summary && !summary->summary.empty() ? summary->summary : Words("skit_skip", 1), answer,
                          StoryUtility::GetSummaryTitle(story));
  }
  SwitchMenu(false);
  return false;
}

void AdventureTop::Close() {
  PostEvent("[BACK]");
}

bool AdventureTop::Leave(PageEvent& ev) {
  // Only an ordinary story fades out; the others go from above something that stays in sight.
  ev.SetChangeControlFlag(PageEvent::ChangeControlType::FadeOut, IsOrdinary());
  const int32_t story = StoryManager::instance()->storyId;
  // Needs a battle script, a story id other than 0 and a function that battles have entered;
  // without one of them the page just closes.
  if (player_->isInGameAdventure() && story != 0 && leaveBattle) leaveBattle(story);
  return false;
}

// Movies

ZunMovie* AdventureTop::movieData() {
  return movie_.Get();
}

void AdventureTop::SetMovieData(ZunMovie* movie) {
  movie_ = movie;
}

bool AdventureTop::HasMovieToSkip() const {
  // While a system page is open nothing is asked, so a pause or the device's key doesn't lay a
  // second question over the first.
  return movie_ && !PageManager::instance()->systemContext->isActive();
}

bool AdventureTop::AskToSkipMovie(PageEvent&) {
  // Marks the open question as that of the film, so that OnStopMovie may close it. The answer
  // clears the mark before it ends the film.
  isAskingToSkipMovie_ = true;
  PageManager::instance()->OpenSystemYesNo(Words("movie", 1), {this, [this](bool isYes) {
                                                                 isAskingToSkipMovie_ = false;
                                                                 if (isYes) EndMovie();
                                                               }});
  return false;
}

void AdventureTop::EndMovie() {
  // The film may be gone already, and then only the reference is dropped.
  if (ZunMovie* movie = movie_.Get()) MovieManager::instance()->PlayEnd(movie);
  movie_ = nullptr;
}

// The question has answered itself.
void AdventureTop::OnStopMovie() {
  // The exchange clears the mark, so one question is closed at most once, and a system page opened
  // for something else is left alone.
  if (std::exchange(isAskingToSkipMovie_, false)) PageManager::instance()->systemContext->PostEvent("[BACK]");
}
