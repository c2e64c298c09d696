#pragma once

#include <string>
#include <vector>

#include "records/methods/Home.h"
#include "servers/SocialTurn.h"

namespace servers {

// What a feature tells at home, in a file of its own: it fills its fields of the reply, GetHome's or GetHome2's.
//
//   const HomeNews<proto::GetHome2ReceiveData> arenaNews([](SocialTurn& turn, proto::GetHome2ReceiveData& home) {
//     if (!IsArenaOpen(turn)) home.close_arena_season_state = {ArenaSeasonState::Summary};
//   });
template <class Reply>
class HomeNews {
 public:
  using Teller = void (*)(SocialTurn& turn, Reply& home);

  explicit HomeNews(Teller tell) { All().push_back(tell); }

  static void TellAll(SocialTurn& turn, Reply& home) {
    for (const Teller tell : All()) tell(turn, home);
  }

 private:
  static std::vector<Teller>& All() {
    static std::vector<Teller> all;
    return all;
  }
};

// True when the player hasn't heard of it since that game day began; from now on they have. For what is told once a
// day, once in a turn, or with day 0 once and for all.
bool IsNews(SocialTurn& turn, const std::string& what, int32_t sinceDay);
int32_t LastTold(const SocialTurn& turn, const std::string& what); // the game day that it was about; 0 for never

inline constexpr const char* arrival = "arrival"; // told once, when the player begins

// For the first visit of a day, so many days after the last one: rewards for who was away, and a letter or, once there
// is no new one, stories and films of gachas. Nothing of this greets somebody on their very first day.
void TellNewDay(SocialTurn& turn, proto::GetHomeReceiveData& home, int32_t daysAway);

} // namespace servers
