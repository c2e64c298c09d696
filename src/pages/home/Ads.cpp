/*
 * Plays a row of notices one after another, each as a story, a gacha's promotion or a film, and
 * then leads on to the page that suits where the player came from. OnInitialize gathers the row,
 * OnPageStart starts Play, and Play waits for each item before the next. "Next" and the teardown
 * both go through EndItem, which stops whatever promotion or film is running; Play then moves on
 * by itself. The login bonus splits the notices: some come before it, the rest wait for another
 * visit.
 */
#include "pages/home/Ads.h"

#include <map>

#include "engine/tasks/Answer.h"
#include "game/gacha/IGachaPromotion.h"
#include "game/home/AdsNotices.h"
#include "game/home/UserManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "records/methods/Home.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/menus/MenuBars.h"
#include "shared/story/AdventureTop.h"
#include "shared/story/StoryPlay.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"
#include "ui/images/RawImageEx.h"
#include "ui/movies/MovieManager.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/CanvasItem.h"

COMPONENT_FIELDS(Ads, img_Movie, cmp_Gacha, go_Waiting)

using engine::Answer;

namespace {

// Where the event pages that open this one go on.
const std::map<std::string_view, std::string_view> eventPages{{"RaidTop", "ToEventRaid"},
                                                              {"GuildBattleTop", "ToGuildBattle"}};

} // namespace

// Its life

engine::Task<> Ads::OnInitialize(PageEvent& ev) {
  lastPageName_ = ev.page;
  lastPageParam_ = ev.id;
  BackGroundManager::instance()->Disable();
  Hide(img_Movie);
  const UserManager& user = *UserManager::instance();
  const auto home = user.getHomeData;
  // An event page wants only its own stories, so the server's notices are left untouched for
  // later.
  if (home && !eventPages.contains(lastPageName_)) {
    isBeforeLoginBonus_ = lastPageName_ == "HomeTop" && !home->login_bonus_before_notices.empty();
    if (isBeforeLoginBonus_) Take(home->login_bonus_before_notices);
    // With a login bonus still to come, the ordinary notices stay in the home data and aren't used
    // up. If none is due, they follow the early ones in the same row.
    if (!isBeforeLoginBonus_ || !user.NeedLoginBonusView()) Take(home->notices);
  }
  // Event stories wait for the login bonus in the same way. Coming from an event page the flag is
  // still false, so they are always taken.
  if (!isBeforeLoginBonus_ || !user.NeedLoginBonusView()) {
    for (const int32_t story : AdsNotices::GetEventAds(lastPageParam_)) {
      items_.push_back({.kind = Kind::Event, .movie = {}, .id = story, .rewards = {}});
    }
  }
  // The bars are hidden only once the canvas has come to rest; otherwise the running animation
  // could show them again.
  co_await engine::Until([] { return !CanvasItem::isPlaying(); }); // a login bonus has just brought the header back
  barsHidden_ = HideMenuBars();
}

// Each is seen once.
void Ads::Take(std::vector<proto::NoticeInfo>& notices) {
  // The exchange empties the caller's list while its old content is walked through, so opening the
  // page again finds nothing to repeat.
  for (const proto::NoticeInfo& notice : std::exchange(notices, {})) {
    const NoticeType type = notice.notice_type;
    const bool isFilm = type == NoticeType::GachaMovie || type == NoticeType::Movie;
    items_.push_back({.kind = type == NoticeType::None ? Kind::None
                              : isFilm                 ? Kind::Film
                                                       : Kind::Present,
                      .movie = notice.movie_name,
                      .id = isFilm ? notice.movie_bgm : notice.param1,
                      .rewards = notice.rewards});
  }
}

void Ads::OnPageStart() {
  StartTask(Play());
}

void Ads::OnTeardown() {
  // Has to come before the base teardown, so that no film or promotion plays on after the page is
  // gone.
  EndItem();
  Page::OnTeardown();
}

bool Ads::OnEvent(PageEvent& ev) {
  if (ev.name == "Next") {
    // Ends only the current item. During a story neither handle is set, so this does nothing.
    EndItem();
    return true;
  }
  if (ev.name == "Tap") {
    if (Promotion()) Promotion()->Skip();
    return true;
  }
  return Page::OnEvent(ev);
}

engine::Task<> Ads::Play() {
  // Held for the whole row, and released on either way out of this coroutine.
  const engine::Hold stays = GameManager::KeepFromHome();
  // Walks a copy, so the loop doesn't depend on items_ staying unchanged across its waits.
  for (const AdsData& item : std::vector(items_)) {
    if (item.kind == Kind::None) break; // an empty place ends the row
    if (item.kind != Kind::Film) {
      // When a story can't begin, the player is already being led home, so GoOn must not post a
      // second destination.
      if (!co_await PlayStory(item)) co_return;
    } else if (const std::string path = IGachaPromotion::PathOf(item.movie); !path.empty() && Promotion()) {
      co_await PlayPromotion(path, item.id);
    } else {
      co_await PlayMovie(item);
    }
  }
  GoOn();
}

void Ads::GoOn() {
  // From "RaidTop" the way on is "ToEventRaid", with the id the page was opened with. Any other
  // origin ends at home, or at the login bonus if early notices were shown and one is still due.
  if (const auto page = eventPages.find(lastPageName_); page != eventPages.end()) {
    PostEvent(page->second, lastPageParam_);
  } else {
    PostEvent(isBeforeLoginBonus_ && UserManager::instance()->NeedLoginBonusView() ? "ToLoginBonus" : "ToHome");
  }
}

// Gachas and films

IGachaPromotion* Ads::Promotion() const {
  return cmp_Gacha->Get<IGachaPromotion>();
}

engine::Task<> Ads::PlayPromotion(std::string path, int32_t music_id) {
  SoundManagerEx& sound = *SoundManagerEx::instance();
  // The current music is remembered because the promotion brings its own; it is put back at the
  // end.
  const int32_t music = sound.GetBGMID();
  Hide(go_Waiting); // its lights lie behind the page
  // The task is kept in promotion_ so that EndItem can stop it from outside while this coroutine
  // waits for its end.
  promotion_ = StartTask(Promotion()->DoDirection(path, music_id));
  co_await engine::Ended(promotion_);
  Promotion()->Stop();
  Show(go_Waiting);
  sound.ChangeBGM(music, 1, 1);
}

engine::Task<> Ads::PlayMovie(AdsData item) {
  // Two of the three callbacks close this one answer, so whichever comes first lets the coroutine
  // go on.
  const Answer<bool> ended;
  const auto end = [close = ended.Closer()](ZunMovie*) { close(); };
  SoundManagerEx& sound = *SoundManagerEx::instance();
  const int32_t music = sound.GetBGMID();
  MovieManager& movies = *MovieManager::instance();
  // The settings belong to the shared manager, so what an earlier film left there is cleared
  // first.
  movies.settings.Clear();
  movies.settings.nameList = {item.movie};
  movies.settings.targetImage = img_Movie;
  movies.settings.fullScreen = false;
  movies.settings.bgmCtrl = false;
  const auto begin = [this, &sound, bgm = item.id](ZunMovie*) {
    // Music and picture change only when the film begins, so the waiting view stays until then.
    sound.ChangeBGM(bgm, 1, 1);
    Show(img_Movie);
  };
  movie_ = movies.Play({this, end}, {this, begin}, {this, end});
  co_await ended;
  EndItem();
  Hide(img_Movie);
  sound.ChangeBGM(music, 1, 1);
}

void Ads::EndItem() {
  promotion_.Stop();
  // movie_ is emptied before PlayEnd is called. If that call leads back here through the end
  // callback, the second call finds nothing to end.
  if (movie_ && MovieManager::isValid()) MovieManager::instance()->PlayEnd(std::exchange(movie_, nullptr).Get());
}

// Stories

engine::Task<bool> Ads::PlayStory(AdsData item) {
  if (!co_await StoryPlay::Begin(*this, {.storyId = item.id, .isPromotion = true})) co_return false;

  // The story shows its own presents, and only these.
  RewardManager& rewards = *RewardManager::instance();
  const bool isPresent = item.kind == Kind::Present;
  if (isPresent) {
    // The rewards already collected are set aside and come back after the story. Only presents do
    // this, and the undo below must stay paired with it.
    rewards.TmpOutRewards();
    for (const auto& reward : item.rewards) rewards.AddReward(reward);
  }
  const Answer<bool> played, ended;
  const bool goesOnByItself = isPresent;
  AdventureTop::PlayTutorial(item.id, {}, {this, [close = played.Closer()](bool) { close(); }}, goesOnByItself);
  // The temporary rewards have to last until the story has been played; undone earlier, it would
  // have none to show.
  co_await played;
  if (isPresent) rewards.UndoTmpOutRewards();

  const engine::Hold busy = HoldBusy();
  StoryManager::instance()->EndStory({this, ended.Closer()});
  // The next item must not start before the story manager has finished with this one.
  co_await ended;
  co_return true;
}
