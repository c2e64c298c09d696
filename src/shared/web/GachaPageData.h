#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"

namespace proto {
struct GachaDetailPlayLotInfo;
struct GachaDetailPlayRarityInfo;
struct GachaDetailPlayStepInfo;
} // namespace proto

// What the pages that explain a gacha are filled with, as JSON. Their scripts know these names.

struct GachaReplace {
  std::string name;
  std::string start_date;
  std::string end_date;

  // Empty for a gacha that isn't listed.
  static GachaReplace build(int32_t gachaid);
  DESCRIBE(GachaReplace, name, start_date, end_date)
};

struct GachaDetail {
  struct RarityInfo {
    int8_t rarity = 0;
    std::string battle; // the share of battle cards
    std::string assist;
    std::string total;
    DESCRIBE(RarityInfo, rarity, battle, assist, total)
  };
  struct CardInfo {
    int8_t has = 0;
    int8_t rarity = 0;
    int8_t type = 0; // 1 for a battle card, 2 for others
    int8_t element = 0;
    int8_t favorite_place = 0;
    std::string name;
    int8_t is_new = 0;
    int8_t is_pickup = 0;
    std::string rate;
    int32_t id = 0;
    DESCRIBE(CardInfo, has, rarity, type, element, favorite_place, name, is_new, is_pickup, rate, id)
  };
  struct PlayInfo {
    std::string title;
    std::vector<RarityInfo> rarities;
    std::vector<CardInfo> cards;
    DESCRIBE(PlayInfo, title, rarities, cards)
  };
  std::vector<PlayInfo> plays; // each lot of each step

  static GachaDetail build(int32_t gachaid);
  // In units of a hundred thousandth of a percent.
  static std::string GetGachaRateConvertString(int64_t rate);
  DESCRIBE(GachaDetail, plays)

 private:
  void AddStep(const std::string& gachaName, const proto::GachaDetailPlayStepInfo& step, bool isOneOfSeveral);
};

// Adds up the chances of one lot.
class PlayInfoCalc {
 public:
  struct GachaRarityInfo {
    int8_t rarity = 0;
    int64_t battle = 0;
    int64_t assist = 0;
  };

  GachaDetail::PlayInfo play_info;
  int64_t rate_total = 0;
  std::vector<GachaRarityInfo> gacha_rarity_infos; // in the order in which they came

  explicit PlayInfoCalc(std::string title) { play_info.title = std::move(title); }
  void init_gacha_rarity_info(const proto::GachaDetailPlayRarityInfo& rarity);
  void init_item_list(const proto::GachaDetailPlayRarityInfo& rarity);
  void build_rarity_rate_list();
};
