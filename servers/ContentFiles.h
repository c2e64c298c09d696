#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "records/data/Decks.h"
#include "records/methods/EventGachas.h"
#include "servers/State.h"

// What files in content/server/ hold that no reply holds in that form.
namespace servers {

// new_player and grown_player, besides the player's belongings.
struct Besides {
  int64_t as_of = 0; // the moment that its times are told for; 0 when it has none
  std::vector<proto::PresentInfo> presents;
  StoreAccount store;
  std::vector<int64_t> recapture_victories; // when they were
  std::vector<int64_t> won_battles;         // but stories, by the key of their tables
  DESCRIBE(Besides, as_of, presents, store, recapture_victories, won_battles)
};

// home: what it has for everybody. Addresses are those of pages and pictures here.
struct HomeBanner : proto::BannerInfo {
  int32_t seasonid = 0; // it hangs there only then; 0 on all days
  DESCRIBE_FROM(HomeBanner, BannerInfo, seasonid)
};
struct Banners {
  std::vector<HomeBanner> banners;
  DESCRIBE(Banners, banners)
};

struct Letter {
  int32_t number = 0;
  std::string title;
  std::string message;
  DESCRIBE(Letter, number, title, message)
};
// home: the parts that are not for all days.
struct DayNews {
  std::vector<Letter> letters;                          // one a day, each once
  std::vector<proto::ShortComebackLoginInfo> comebacks; // from so many days on, the longest first
  std::vector<proto::NoticeInfo> stories;               // with presents, each once as soon as it can be read
  DESCRIBE(DayNews, letters, comebacks, stories)
};

// rentaldecks
struct RentalDecks {
  std::vector<cache::RentalDeckDetailCache> rental_decks;
  DESCRIBE(RentalDecks, rental_decks)
};

struct EventBox {
  int32_t event_topid = 0;
  proto::EventCarnivalGachaInfo gacha_info;
  std::vector<cache::RewardCommon> lineups;
  DESCRIBE(EventBox, event_topid, gacha_info, lineups)
};
// carnivals
struct EventBoxes {
  std::vector<EventBox> boxes;
  DESCRIBE(EventBoxes, boxes)
};

} // namespace servers
