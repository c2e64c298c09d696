/*
 * Hands out the daily login bonuses and remembers how far each has come. The content describes the
 * bonuses; the player's login_bonuses hold the progress, bound to the first day of the bonus's
 * present turn, so that a new turn begins from nothing. Receiving first settles choices left open
 * on former days, then takes one day of each running bonus per game day. A day with a choice only
 * leaves a mark in the progress: its reward follows when the player chooses or, failing that, when
 * bonuses are received on a later day.
 */
#include "LoginBonuses.h"

#include "Days.h"
#include "Events.h"
#include "Goods.h"
#include "Tutorials.h"
#include "records/methods/Home.h"

namespace servers {
namespace {

using proto::LoginBonusInfo;

// How far the player has come with it in this turn.
LoginBonusProgress ProgressOf(const SocialTurn& turn, int32_t id) {
  // An entry from an earlier turn counts as none: its first_day differs, so a blank progress is
  // answered. That isn't stored until Keep is called.
  const int32_t firstDay = FirstDayOfTurn(turn, "LoginBonus", id, turn.player->day);
  const auto& all = turn.player->login_bonuses;
  const auto known = std::ranges::find(all, id, &LoginBonusProgress::login_bonus_id);
  const bool isOfThisTurn = known != all.end() && known->first_day == firstDay;
  return isOfThisTurn ? *known : LoginBonusProgress{.login_bonus_id = id, .first_day = firstDay, .choices = {}};
}

void Keep(SocialTurn& turn, const LoginBonusProgress& progress) {
  auto& all = turn.player->login_bonuses;
  // Replaces the entry by erasing and appending, so references into login_bonuses don't survive
  // this call.
  std::erase_if(all, [&](const auto& one) { return one.login_bonus_id == progress.login_bonus_id; });
  all.push_back(progress);
}

bool IsToChoose(const LoginBonusInfo& bonus, size_t day) {
  return day < bonus.bonuses.size() && !bonus.bonuses[day].select_rewards.empty();
}

// All its days have been received, and tomorrow it begins anew.
bool TurnsItsPage(const SocialTurn& turn, const LoginBonusInfo& bonus, const LoginBonusProgress& progress) {
  const int32_t nextTurn = FirstDayOfNextTurn(turn, "LoginBonus", bonus.login_bonus_id, turn.player->day);
  // The schedule must have been moved to this turn before, as its start is compared with the
  // turn's first day.
  const bool beginsWithTurn = bonus.schedule.start_time == StartOfDay(turn, progress.first_day);
  return size_t(progress.received_total) == bonus.bonuses.size() && beginsWithTurn && nextTurn == turn.player->day + 1;
}

void Show(const SocialTurn& turn, LoginBonusInfo& bonus, const LoginBonusProgress& progress) {
  bonus.received_total = progress.received_total;
  if (TurnsItsPage(turn, bonus, progress)) {
    // Copied before the choices are written below, so the next page shows the same days with
    // nothing chosen.
    bonus.next_page_bonuses = bonus.bonuses;
    for (proto::LoginBonusRewardInfo& day : bonus.next_page_bonuses) day.select_idx.clear();
  }
  for (size_t day = 0; day < progress.choices.size() && day < bonus.bonuses.size(); day++) {
    // A -1 is skipped: it stands for a choice still open or for a day that had none.
    if (progress.choices[day] >= 0) bonus.bonuses[day].select_idx = {progress.choices[day]};
  }
}

void GiveDay(SocialTurn& turn, const LoginBonusInfo& bonus, const std::vector<cache::RewardSimple>& rewards) {
  if (bonus.is_present_box.empty()) {
    Grant(turn, rewards, PresentBoxReason::LoginBonus);
  } else {
    for (const cache::RewardSimple& reward : rewards) SendPresent(turn, reward, PresentBoxReason::LoginBonus);
  }
}

// It gives what only an event takes.
bool IsOfEvent(const LoginBonusInfo& bonus) {
  const auto isEventMoney = [](const cache::RewardSimple& reward) {
    return reward.type == RewardType::MoneyEventPoint || reward.type == RewardType::MoneyEventBossTicket;
  };
  return std::ranges::any_of(bonus.bonuses,
                             [&](const auto& day) { return std::ranges::any_of(day.rewards, isEventMoney); });
}

constexpr int32_t notChosen = -1;

std::vector<LoginBonusInfo> AllBonuses(const SocialTurn& turn) {
  return turn.common.content.Read<proto::GetLoginBonusInfoReceiveData>("loginbonuses").login_bonuses;
}

// Of what nobody has chosen on a former day the first, also when the bonus is over: nothing gets lost.
void GiveWhatWasNotChosen(SocialTurn& turn) {
  const std::vector<LoginBonusInfo> bonuses = AllBonuses(turn);
  for (LoginBonusProgress& progress : turn.player->login_bonuses) {
    // Only the last entry can still be open, as this runs before a new day is received. Today's
    // own choice is left to the player.
    if (progress.day == turn.player->day || progress.choices.empty() || progress.choices.back() != notChosen) continue;
    // Marked before the bonus is looked up, so an entry whose bonus has left the content is
    // settled too and not met again.
    progress.choices.back() = 0;
    const size_t day = progress.choices.size() - 1;
    const auto bonus = std::ranges::find(bonuses, progress.login_bonus_id, &LoginBonusInfo::login_bonus_id);
    if (bonus != bonuses.end() && IsToChoose(*bonus, day)) {
      GiveDay(turn, *bonus, bonus->bonuses[day].select_rewards[0].rewards);
    }
  }
}

} // namespace

std::vector<LoginBonusInfo> LoginBonuses(const SocialTurn& turn) {
  std::vector<LoginBonusInfo> bonuses = AllBonuses(turn);
  for (LoginBonusInfo& bonus : bonuses) {
    // Show compares the schedule with the turn's first day and IsRunning below reads it as well,
    // so it has to be moved first.
    MoveToThisTurn(turn, bonus, "LoginBonus", bonus.login_bonus_id);
    Show(turn, bonus, ProgressOf(turn, bonus.login_bonus_id));
  }
  const bool hasEvents = IsPartOpen(turn, TutorialType::Event);
  std::erase_if(bonuses, [&](const LoginBonusInfo& bonus) {
    return !IsRunning(turn, bonus.schedule) || (!hasEvents && IsOfEvent(bonus));
  });
  return bonuses;
}

std::vector<LoginBonusInfo> ReceiveLoginBonuses(SocialTurn& turn, bool areUnseen) {
  GiveWhatWasNotChosen(turn);
  std::vector<LoginBonusInfo> received;
  for (LoginBonusInfo& bonus : LoginBonuses(turn)) {
    LoginBonusProgress progress = ProgressOf(turn, bonus.login_bonus_id);
    const auto day = size_t(progress.received_total);
    if (progress.day == turn.player->day) { // only what nobody has chosen yet is still to come
      const bool waits = !progress.choices.empty() && progress.choices.back() == notChosen;
      if (waits || areUnseen) received.push_back(bonus);
      continue;
    }
    if (day < bonus.bonuses.size()) {
      progress.received_total++;
      progress.day = turn.player->day;
      if (IsToChoose(bonus, day)) {
        // Days without a choice are filled up with -1. With received_total 2 and choices {1} this
        // is the third day, and the list becomes {1, -1, -1}; the last entry is the one to choose.
        progress.choices.resize(day + 1, notChosen);
      } else {
        GiveDay(turn, bonus, bonus.bonuses[day].rewards);
      }
      Show(turn, bonus, progress);
      received.push_back(bonus);
    }
    Keep(turn, progress);
  }
  return received;
}

LoginBonusInfo ChooseLoginBonus(SocialTurn& turn, int32_t id, int32_t choice) {
  LoginBonusProgress progress = ProgressOf(turn, id);
  if (progress.day != turn.player->day) Refuse(SvErr::LoginBonusSelectChangeDay);
  const std::vector<LoginBonusInfo> bonuses = LoginBonuses(turn);
  const auto bonus = std::ranges::find(bonuses, id, &LoginBonusInfo::login_bonus_id);
  if (bonus == bonuses.end() || progress.choices.empty()) Refuse(SvErr::Generic, "その品物は選べません。");
  if (progress.choices.back() != notChosen) return *bonus; // as it stands: the reply to the choice was lost
  const auto& choices = bonus->bonuses.at(progress.choices.size() - 1).select_rewards;
  const auto chosen = std::ranges::find(choices, choice, &proto::LoginBonusSelectRewardInfo::select_idx);
  if (chosen == choices.end()) Refuse(SvErr::Generic, "その品物は選べません。");
  GiveDay(turn, *bonus, chosen->rewards);
  // Changes a copy that is stored only after the gift, so a refusal above leaves the player's
  // progress as it was.
  progress.choices.back() = choice;
  Keep(turn, progress);
  LoginBonusInfo shown = *bonus;
  Show(turn, shown, progress);
  return shown;
}

} // namespace servers
