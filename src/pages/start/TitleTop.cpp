/*
 * Runs the title page from the attention notice to the way into the game. OnFrame and the tweens
 * of the notice move step_ from ATTENTION to TITLE_WAIT; from then on events drive the page. Until
 * the login auth_ speaks to the server, and MakeAuth has to come before its use. A start passes
 * through OnGameStart, OnLoginSuccess, Next and Enter, which share connectData_, then through
 * CreateUser to the opening, or through LoadUser to comeback_, which picks the next page. busy_
 * keeps the page busy during a request and stops a second start.
 */
#include "pages/start/TitleTop.h"

#include "assets/load/AssetLoadManager.h"
#include "data/player/AccountTakeover.h"
#include "data/player/DiffResultDataManager.h"
#include "data/tables/TextTables.h"
#include "data/tables/TutorialTables.h"
#include "data/time/SessionTime.h"
#include "data/time/SvTime.h"
#include "data/utility/Utility.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/files/Folders.h"
#include "game/guild/GuildBattleManager.h"
#include "game/home/HomeManager.h"
#include "game/home/UserManager.h"
#include "game/room/RoomCharaReaction.h"
#include "game/session/Auth.h"
#include "game/session/GameManager.h"
#include "game/session/MainObject.h"
#include "game/system/Websites.h"
#include "game/tutorials/TutorialManager.h"
#include "net/NetworkTmpl.h"
#include "net/login/LoginsvClient.h"
#include "net/social/SocialsvClient.h"
#include "pages/start/SvDebugLog.h"
#include "records/methods/Account.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/download/DownloadManager.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(TitleTop, go_Back, go_Attention, txt_AppVer, txt_UserID, btn_InheritButton, go_img_Logo, txt_Logo,
                 txt_AttentionTitles, txt_AttentionInfos, go_TovreButton, go_TwitterButton, go_MovieKitLogo,
                 serviceClosedHideObjects)

namespace {

Pelmo::LoginsvClient* Login() {
  return NetworkTmpl::ilogin();
}

// Whoever is at home will greet by the time of day: the server's clock is known by now.
void WelcomePlayer() {
  engine::LogInfo("title", "logged in as player " + std::to_string(UserManager::instance()->userID()));
  HomeManager::instance()->autoReactID = RoomCharaReaction::GetNowTimeReactID();
}

void ChangeMusic(int32_t id) {
  if (SoundManagerEx::isValid()) SoundManagerEx::instance()->ChangeBGM(id);
}

} // namespace

// comeback_ gets GoHome bound to this page, so its way home uses the title's own transition.
TitleTop::TitleTop() : comeback_(*this, {this, &TitleTop::GoHome}) {}
TitleTop::~TitleTop() = default;

// The servers, as long as nobody is logged in

void TitleTop::MakeAuth() {
  // An Auth that is there is kept, so calling this again changes nothing.
  if (!auth_) auth_ = std::make_unique<Auth>(Auth::ErrorCallback(this, &TitleTop::OnAuthError));
}

void TitleTop::DropAuth() {
  if (auth_) auth_->Dispose();
  auth_.reset();
}

void TitleTop::Gatein() {
  busy_ = HoldBusy();
  auth_->Gatein({this, &TitleTop::OnGateIn});
}

void TitleTop::OnGateIn(int32_t) {
  busy_.GiveBack();
  // OnPretreat could test only the deadline. Now that the gate has answered, the refund state may
  // tell of the end as well.
  if (HasServiceEnded()) HideServiceClosedObjects();
}

void TitleTop::OnAuthError(int64_t code, const std::string& error, SvErr res_code, const std::string& res_str) {
  // Errors of auth_ come here whichever request failed, so the page is freed before a dialog
  // opens.
  busy_.GiveBack();
  EndTakeover(); // the menu for it stays shut
  if (code == Auth::DeviceError && !PlayerPrefsWrapper::IsReadable()) return AskForRecord(error);
  Auth::AuthErrorSwitchDisplay(code, error, res_code, res_str, *this);
}

// Nobody new may take the place of a player whose record can't be read, unless the player has an account to go on with.
void TitleTop::AskForRecord(const std::string& words) {
  const auto goOn = [this](bool isTakingOver) {
    // The second choice tries the gate again; if the record still can't be read, the error brings
    // the same question back.
    if (!isTakingOver) return Gatein();
    if (!PlayerPrefsWrapper::BeginTakeover()) return PageManager::instance()->OpenSystemMessage(Auth::StorageWords());
    OpenMenu("TitleAccountMenu", true, true);
  };
  PageManager::instance()->OpenSystemYesNo(std::vector{words, std::string("引き継ぐ"), std::string("もう一度試す")},
                                           {this, goOn});
}

void TitleTop::EndTakeover() {
  // The exchange empties the uuid and tests its old value in one step: the gate is left only if a
  // takeover was under way, and a second call does nothing.
  if (std::exchange(AccountTakeover::uuid, "").empty()) return;
  if (Login()) Login()->GateOut(); // it has let in the id for that account
}

// The end of the service

bool TitleTop::isServerClosed() {
  const int64_t end = GlobalSettings::Current().serviceDeadline;
  // A deadline of 0 means that none is set. With a deadline of 1000 the service is open at 1000
  // and closed from 1001 on.
  return end != 0 && Utility::GetUnixTimeNow() > end;
}

bool TitleTop::HasServiceEnded() const {
  return isServerClosed() || (Login() && Login()->refundState() != RefundState::NotStarted);
}

void TitleTop::HideServiceClosedObjects() {
  for (const auto& object : serviceClosedHideObjects) Hide(object);
  engine::Device::Current().CancelNotices();
}

void TitleTop::OpenServiceCloseDialog() {
  // Past the deadline the server isn't asked any more. When only the refund state told of the end,
  // the dialog waits for the server's answer.
  if (isServerClosed()) return PostEvent("ToServiceClose");
  busy_ = HoldBusy();
  const auto open = [this] {
    busy_.GiveBack();
    DropAuth();
    PostEvent("ToServiceClose");
  };
  MakeAuth();
  auth_->ServiceClosedGet({this, open}, {this, [] { Login()->TitleDataOut(); }});
}

// The life of the page

engine::Task<> TitleTop::OnPretreat(PageEvent&) {
  MakeAuth();
  // Past the deadline the title doesn't pass the gate at all; it only hides what belongs to the
  // running service.
  isServerClosed() ? HideServiceClosedObjects() : Gatein();
  return {};
}

engine::Task<> TitleTop::OnInitialize(PageEvent&) {
  GlobalSettings& settings = *GlobalSettings::instance();
  settings.InitSleepTimeout();
  settings.SetSleepTimeout(settings.sleepTimeOutNeverSleep, SleepMask::all);
  DownloadManager::instance()->OnTitle();
  if (Login()) Login()->TitleDataOut();
  if (GuildBattleManager::isValid()) GuildBattleManager::instance()->ResetSelectBossIndex();

  if (MainObject::connectData) { // new data has come: the game goes on with the login that fetched it
    step_ = STEP::TITLE_WAIT;
    PageManager::instance()->mainContext->needFadeIn = false;
    // Taken out of the static, so that it serves one start only and the next title page begins
    // with the notice again.
    connectData_ = std::exchange(MainObject::connectData, nullptr);
    Enter(true);
  } else {
    step_ = STEP::ATTENTION;
  }
  if (MainObject::instance()->isAppVersionError) {
    btn_InheritButton->SetInteractable(false);
    ZunUIUtility::ShowButtonDisable(btn_InheritButton.Get(), true);
  }
  if (GameManager::isCBT()) {
    Hide(btn_InheritButton);
    for (const auto& object : {go_TovreButton, go_TwitterButton, go_MovieKitLogo}) Hide(object);
  }
  const auto fill = [](const std::vector<engine::Ref<engine::Text>>& texts, const char* key) {
    for (size_t i = 0; i < texts.size(); i++) {
      // The ids of the texts begin at 1: texts[0] takes id 1. Where the table has no words, the
      // text keeps those of the scene.
      const std::string& words = Words(key, int32_t(i) + 1);
      if (texts[i] && !words.empty()) texts[i]->SetText(words);
    }
  };
  fill(txt_AttentionTitles, "attention_title");
  fill(txt_AttentionInfos, "attention_info");
  return {};
}

engine::Task<> TitleTop::OnReturn(PageEvent& ev) {
  // Comes first, since a menu may have been left in the middle of a takeover, and the gate must
  // not stay open for that other account.
  EndTakeover();
  const bool isFromMenu = ev.page == "TitleMenu" || ev.page == "TitleDataMenu" || ev.page == "TitleAccountMenu";
  if (ev.page == "Agreement" && ev.name == "[YES]") {
    PlayerPrefsWrapper::SetIsAgreed(true);
    OnGameStart();
  } else if (isFromMenu || ev.page == "ServiceClose") {
    MakeAuth();
    // A menu may have used the login for itself, so the title goes out and in again. Back from
    // ServiceClose it does so only while the deadline hasn't passed.
    if (isFromMenu || !isServerClosed()) {
      if (Login()) Login()->GateOut();
      Gatein();
    }
    if (isFromMenu && Login()) Login()->TitleDataOut();
  }
  return {};
}

void TitleTop::OnTeardown() {
  // Before the base's teardown, so auth_ is gone while the page that it calls back to is still
  // whole.
  DropAuth();
  Page::OnTeardown();
}

// What is seen

void TitleTop::OnFirstFrame() {
  engine::LogInfo("title", "is there");
  Page::OnFirstFrame();
}

void TitleTop::OnFrame() {
  // Both steps are left within the call that they start, so neither runs again on the next frame.
  if (step_ == STEP::ATTENTION) PlayAttention();
  if (step_ == STEP::TITLE) ShowTitle();
}

void TitleTop::PlayAttention() {
  Hide(go_img_Logo);
  Hide(go_Back);
  Show(go_Attention, true);
  if (attention_anims_.empty()) {
    for (TweenGroup* group : go_Attention->GetAllBelow<TweenGroup>()) attention_anims_.push_back(group);
  }
  // With nothing to play no tween would ever report its end, so the notice is skipped and the
  // title appears in this same frame.
  if (attention_anims_.empty()) return Skip();
  // Set before the tweens start, because both the end callback and LayPictureBehindNotice act only
  // in this step.
  step_ = STEP::ATTENTION_WAIT;
  StartTask(LayPictureBehindNotice());
  const auto end = [this] {
    const auto isPlaying = [](const engine::Ref<TweenGroup>& group) { return group && group->isUnderWay(); };
    // Each group reports here, and the one after which none is under way moves on. If Skip() has
    // already moved the step, a late report changes nothing.
    if (step_ == STEP::ATTENTION_WAIT && std::ranges::none_of(attention_anims_, isPlaying)) step_ = STEP::TITLE;
  };
  for (const auto& group : attention_anims_) {
    if (!group) continue;
    group->ResetTweens();
    group->PlayTweens({this, end});
  }
}

// So the notice fades into it, not into a bare screen.
engine::Task<> TitleTop::LayPictureBehindNotice() {
  constexpr float untilItShows = 1;
  co_await engine::UnscaledSeconds(untilItShows);
  const std::string& picture = OutGameSettings::Current().uiSettings.titleTopBgImageName2;
  // The notice may have been skipped during the wait. Then the title has chosen its own
  // background, and this picture must not cover it.
  if (step_ != STEP::ATTENTION_WAIT || picture.empty() || !BackGroundManager::isValid()) co_return;
  BackGroundManager::instance()->LoadImage(0, picture);
}

void TitleTop::Skip() {
  if (step_ != STEP::ATTENTION && step_ != STEP::ATTENTION_WAIT) return;
  for (const auto& group : attention_anims_) {
    if (group && group->isPlaying()) group->FinishImmediate();
  }
  // Set here too, as perhaps no group was playing that could have moved the step. OnFrame then
  // shows the title at once instead of a frame later.
  step_ = STEP::TITLE;
  OnFrame();
}

void TitleTop::ShowTitle() {
  step_ = STEP::TITLE_WAIT;
  Show(go_Back, true);
  Hide(go_Attention);
  Show(go_img_Logo, true);
  // Next() leaves the data there after a reset, for the title's next start; until then this one
  // needs no voice and no background.
  if (MainObject::connectData) return;
  if (SoundManagerEx::isValid()) {
    SoundManagerEx::instance()->PlayVoiceCharaProfile(SoundSettings::Current().charaVoiceId.systemTitleCall);
  }
  SetText(txt_AppVer, "Ver. " + engine::Application::Current().Version());
  SetText(txt_UserID, PlayerPrefsWrapper::GetInviteID("-"));
  SetTitleTopBackground();
  if (!engine::HasDataFolderAlone()) {
    PageManager::instance()->OpenSystemMessage(GetString("OPEN_TWICE_MSG"));
  }
}

void TitleTop::SetTitleTopBackground() {
  // A picture leaves the logo hidden; ShowBackground shows it again only with a movie.
  Hide(go_img_Logo);
  if (!BackGroundManager::isValid()) return;
  const Pelmo::LoginsvClient* login = Login();
  const int32_t id = login ? login->titleBackgroundId() : 0;
  // The sources in falling rank are the row that the login server names, the row for this client's
  // version if the server allows it, and the default. An id below 1 names no row, and a row with
  // neither picture nor movie falls through to the next source.
  if (const TitleSettingRow* row = id >= 1 ? TitleSettingContainer::Find(id) : nullptr) {
    if (ShowBackground(row->imageid, row->moviename)) return;
  }
  if (login && login->titleBackgroundEnable()) {
    const TitleBackgroundRow* row = TitleBackgroundContainer::Find(GameManager::clVer());
    if (row && ShowBackground(row->imageid, row->moviename)) return;
  }
  ShowDefaultBackground();
}

// False when it names neither.
bool TitleTop::ShowBackground(int32_t imageid, const std::string& moviename) {
  const UISettings& settings = OutGameSettings::Current().uiSettings;
  const float fade = OutGameSettings::Current().bgFadeTime;
  // The picture wins: a row with imageid 5 and a movie shows picture 5.
  if (imageid >= 1) {
    BackGroundManager::instance()->LoadImage(fade, imageid);
    if (settings.titleTopBGMID != 0) ChangeMusic(settings.titleTopBGMID);
  } else if (!moviename.empty()) {
    ChangeMusic(-1);
    BackGroundManager::instance()->SetMovie(fade, moviename, true);
    Show(go_img_Logo, true);
  } else {
    return false;
  }
  return true;
}

void TitleTop::ShowDefaultBackground() {
  const UISettings& settings = OutGameSettings::Current().uiSettings;
  const bool isSpecial = Login() && Login()->specialbgEnable();
  const std::string& movie = settings.titleTopMovieName;
  const auto isThere = [](const std::string& name) {
    AsciiString bundle;
    AssetPath(MovieManager::GetMovieAssetPath(name)).ToAssetBundleName(bundle);
    return AssetLoadManager::instance()->CheckBundleDownloaded(bundle);
  };
  // The movie is taken only when its bundle is already on the device and the server hasn't
  // switched the special background on. Otherwise the picture from the settings is shown, if one
  // is named.
  if (!isSpecial && !movie.empty() && isThere(movie)) {
    // The 0 names no picture, so ShowBackground takes the movie.
    ShowBackground(0, movie);
  } else if (!settings.titleTopBgImageName2.empty()) {
    BackGroundManager::instance()->LoadImage(OutGameSettings::Current().bgFadeTime, settings.titleTopBgImageName2);
    if (settings.titleTopBGMID != 0) ChangeMusic(settings.titleTopBGMID);
  }
}

// What the player does

void TitleTop::OnQuery(PageEvent& ev) {
  if (ev.name != "Start") return;
  if (HasServiceEnded()) return OpenServiceCloseDialog();
  // A yes on the Agreement page comes back through OnReturn, which stores it and starts the game,
  // so the player needn't press Start again.
  PlayerPrefsWrapper::GetIsAgreed() ? OnGameStart() : PostEvent("Agreement");
}

bool TitleTop::OnEvent(PageEvent& ev) {
  const auto open = [this](const WebViewSetting& setting) { Utility::ShowWebsite(setting, BusyUntilCalled()); };
  if (ev.name == "BACK_KEY") {
    AskToQuit();
  } else if (ev.name == "Tovre") {
    open(OutGameSettings::Current().gavrin_tovre);
  } else if (ev.name == "Twitter") {
    open(OutGameSettings::Current().twitter);
  } else if (ev.name == "Skip") {
    Skip();
  } else if (ev.name == "ToTitleMenu") {
    OpenMenu("TitleMenu", false, false);
  } else if (ev.name == "ToTitleDataMenu") {
    OpenMenu("TitleDataMenu", true, true);
  } else if (ev.name == "ToTitleAccountMenu") {
    OpenMenu("TitleAccountMenu", true, true);
  } else if (ev.name == "DebugMode") {
    PageManager::instance()->OpenSystemSimpleMessage(Words("system", 8));
  }
  // Events handled above go on to Page as well.
  return Page::OnEvent(ev);
}

// Some menus speak to the login server themselves.
void TitleTop::OpenMenu(const char* event, bool isDropping, bool enable_mainte_error) {
  MakeAuth();
  busy_ = HoldBusy();
  const auto open = [this, event, isDropping] {
    busy_.GiveBack();
    // A menu that speaks to the login server brings its own Auth, so the title gives up its one
    // first; OnReturn makes a new one.
    if (isDropping) DropAuth();
    PostEvent(event);
  };
  auth_->TitleMenuGet({this, open}, {this, [] { Login()->TitleDataOut(); }}, enable_mainte_error);
}

// Into the game

Refused TitleTop::WarningHandler() {
  return {this, [this](int64_t code, const std::string& text) {
            busy_.GiveBack();
            ShowAgain();
            CommonWarningCallback(code, text);
          }};
}

// After new data has come, the title stays covered on the way into the game.
void TitleTop::ShowAgain() {
  PageContextBase& context = *PageManager::instance()->mainContext;
  // OnInitialize turns needFadeIn off when the title starts with new data. If it is on, the title
  // was never covered and nothing has to be done.
  if (context.needFadeIn) return;
  context.needFadeIn = true;
  // A page change still under way finds the flag set again; once it has ended, the fade must be
  // started here.
  if (!context.isChanging) context.FadeIn();
  // The covered title began at TITLE_WAIT and skipped ShowTitle; this step makes the next OnFrame
  // call it.
  step_ = STEP::TITLE;
}

void TitleTop::OnGameStart() {
  if (busy_) return; // on the way already
  MakeAuth();
  busy_ = HoldBusy();
  auth_->LoginAndConnect({this, &TitleTop::OnLoginSuccess});
}

void TitleTop::OnLoginSuccess(Connected recv) {
  busy_.GiveBack();
  if (!recv) return; // a warning has told why
  connectData_ = std::move(recv);
  // Kept on the device for ShowTitle, which prints it on the next visit to the title.
  PlayerPrefsWrapper::SetInviteID(std::to_string(connectData_->inviteid));
  DownloadManager::instance()->InitializeAssetBundleURL();
  StartTask(Next());
}

engine::Task<> TitleTop::Next() {
  const engine::Hold busy = HoldBusy();
  bool isWhole = false;
  const auto end = [this, &isWhole](bool is_success, bool is_reset) -> engine::Task<> {
    // After a reset the data waits in MainObject, where the next OnInitialize finds it and calls
    // Enter(true). isWhole stays false, so this page doesn't enter as well.
    if (is_reset) MainObject::connectData = connectData_;
    isWhole = is_success && !is_reset;
    return {};
  };
  // The callback writes to the local isWhole by reference. That holds because the coroutine waits
  // here, which keeps the local alive until the check is done.
  co_await DownloadManager::instance()->CheckAndLoadAfterLogin(connectData_, {this, end}, {});
  if (isWhole) Enter(false);
}

void TitleTop::Enter(bool is_reinitialized) {
  if (!connectData_) return;
  SvTime::Init();
  SessionTime::Init();
  SvDebugLog::Init();
  UserManager::instance()->is_logined_first_home = true;
  stays_ = GameManager::KeepFromHome();
  GameManager::instance()->RegistCommonResultRecvCall();
  connectData_->do_create_user >= 1 ? CreateUser(is_reinitialized) : LoadUser();
}

void TitleTop::CreateUser(bool is_reinitialized) {
  const auto open = [this, is_reinitialized](auto) {
    WelcomePlayer();
    if (is_reinitialized) {
      CreateTransitionEvent("ToOpening");
    } else {
      PageManager::instance()->mainContext->Change("Opening");
    }
  };
  // The lambdas run from the bottom up: CreateUser makes the player, fill then enables the diff
  // data, and open leads to the prologue. A refusal of either request ends in WarningHandler,
  // which frees the page.
  const auto fill = [this, open] { DiffResultDataManager::EnableDiff({this, open}, WarningHandler()); };
  UserManager::instance()->CreateUser({this, fill}, WarningHandler());
}

void TitleTop::LoadUser() {
  const auto load = [this] { UserManager::instance()->GetUser({this, &TitleTop::Comeback}, WarningHandler()); };
  // GetUser is sent only once the diff data is enabled; if it already is, that request is left
  // out.
  if (DiffResultDataManagerGen::isValid()) return load();
  DiffResultDataManager::EnableDiff({this, [load](auto) { load(); }}, WarningHandler());
}

void TitleTop::Comeback() {
  WelcomePlayer();
  const auto tutorial = DiffResultDataManagerGen::Current().user_tutorial();
  if (tutorial && tutorial->play_tutorial_type != TutorialType::None) TutorialManager::instance()->isComeback = true;
  // Even with 0, where no battle runs, OnComebackOutGame still looks for a finished battle, a
  // story or an event before it goes home.
  connectData_->is_comeback_battle != 0 ? comeback_.StartComebackInGame() : comeback_.OnComebackOutGame();
}

void TitleTop::GoHome() {
  const PageEvent::Var ev = PageEvent::Make();
  // The event exists to carry this one setting, no fade-out on the way home.
  ev->SetChangeControlFlag(PageEvent::ChangeControlType::FadeOut, false);
  PageManager::instance()->mainContext->Change("HomeTop", ev.obj());
}
