/*
 * Fills the reply for the first visit of a day and keeps in the player's told_news what they have
 * heard already. Each piece of news has a text as its key and the game day that it was about.
 * Asking whether something is news also marks it as told, so the question has to come last, after
 * all other reasons to leave it out.
 */
#include "HomeNews.h"

#include "records/methods/Gacha.h"
#include "records/player/Story.h"
#include "servers/ContentFiles.h"
#include "servers/rules/Days.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"

namespace servers {
namespace {

void WelcomeBack(SocialTurn& turn, const DayNews& news, proto::GetHomeReceiveData& home, int32_t daysAway) {
  const auto fits = [=](const proto::ShortComebackLoginInfo& comeback) {
    return daysAway >= comeback.login_interval_day;
  };
  // The first entry that fits wins, so the order in the content matters: with 30 days listed
  // before 7, ten days away earn the second entry.
  const auto found = std::ranges::find_if(news.comebacks, fits);
  if (found == news.comebacks.end()) return;
  proto::ShortComebackLoginInfo comeback = *found;
  comeback.login_interval_day = daysAway;
  comeback.rewards = Grant(turn, comeback.rewards, PresentBoxReason::LoginBonus);
  home.short_comeback_login = {comeback};
}

bool TellLetter(SocialTurn& turn, const DayNews& news, proto::GetHomeReceiveData& home) {
  const auto isNew = [&](const Letter& letter) { return IsNews(turn, "letter" + std::to_string(letter.number), 0); };
  // The search stops at the first new letter, so the letters behind it stay unmarked for later
  // visits.
  const auto letter = std::ranges::find_if(news.letters, isNew);
  if (letter == news.letters.end()) return false;
  home.info = {{letter->title, letter->message}};
  return true;
}

void PromoteStories(SocialTurn& turn, const DayNews& news, proto::GetHomeReceiveData& home) {
  for (proto::NoticeInfo notice : news.stories) {
    const auto story = turn.Find<proto::UserStoryInfo>(notice.param1);
    if (!story || story->state != StoryState::Open || !IsNews(turn, "story" + std::to_string(notice.noticeid), 0)) {
      continue;
    }
    notice.rewards = Grant(turn, notice.rewards);
    home.notices.push_back(std::move(notice));
  }
}

void PromoteGachas(SocialTurn& turn, proto::GetHomeReceiveData& home) {
  auto gachas = turn.common.content.Read<proto::GetGachaListReceiveData>("gachas").gacha_list;
  for (proto::GachaInfo& gacha : gachas) {
    const cache::Gacha_Base& base = gacha.gacha_base;
    MoveToThisTurn(turn, gacha, "Gacha", base.gachaid);
    if (base.notice_movie_name.empty() || !IsRunning(turn, gacha.schedule)) continue;
    // News is counted from the day the turn began, so a gacha that comes back in a later turn is
    // told again.
    const int32_t begin = FirstDayOfTurn(turn, "Gacha", base.gachaid, turn.player->day);
    if (!IsNews(turn, "gacha" + std::to_string(base.gachaid), begin)) continue;
    home.notices.push_back({.notice_type = NoticeType::GachaMovie,
                            .noticeid = base.gachaid,
                            .movie_name = base.notice_movie_name,
                            .movie_bgm = base.notice_movie_bgm,
                            .rewards = {}});
  }
}

} // namespace

bool IsNews(SocialTurn& turn, const std::string& what, int32_t sinceDay) {
  auto& all = turn.player->told_news;
  auto told = std::ranges::find(all, what, &ToldNews::what);
  if (told != all.end() && told->day >= sinceDay) return false;
  if (told == all.end()) told = all.insert(told, {what, 0});
  // Asked with day 20 while the player's day is 23, this keeps 20, and a turn that began on day 22
  // still counts as news. With 23 kept, it would be passed over.
  told->day = sinceDay != 0 ? sinceDay : turn.player->day; // the next one may be news this very day
  return true;
}

int32_t LastTold(const SocialTurn& turn, const std::string& what) {
  const auto& all = turn.player->told_news;
  const auto told = std::ranges::find(all, what, &ToldNews::what);
  return told != all.end() ? told->day : 0;
}

void TellNewDay(SocialTurn& turn, proto::GetHomeReceiveData& home, int32_t daysAway) {
  const auto news = turn.common.content.Read<DayNews>("home");
  WelcomeBack(turn, news, home, daysAway);
  if (TellLetter(turn, news, home)) return; // what takes longer comes on another day
  PromoteStories(turn, news, home);
  PromoteGachas(turn, home);
}

} // namespace servers
