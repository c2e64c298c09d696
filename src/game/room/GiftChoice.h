#pragma once

#include <cstdint>
#include <memory>
#include <vector>

class ICardInfo;

// What the page of presents is opened with: who gets them.
struct GiftsFor {
  std::shared_ptr<ICardInfo> card;
};

// One kind of present, and how many of it somebody is to get.
struct GiftItemUseInfo {
  int32_t itemId = 0;
  int32_t exp = 0; // that each one gives
  int32_t haveItemNum = 0;
  int32_t useItemNum = 0;

  bool AddUseNum(int32_t add); // false, and nothing has changed, beyond what the player has
};

// What a character is to get, and how good friends they will be. Presents that would bring nothing any more can't be
// chosen.
class GiftChoice {
 public:
  std::vector<GiftItemUseInfo> cpItemUseInfo;

  // The player's presents for that character, none of them chosen. False for somebody whom the player doesn't know.
  bool Start(int32_t charaid);
  // As the server has it now: some have been given.
  void Refresh();

  void Add(size_t index, int32_t num); // fewer where fewer reach the highest rank
  void Take(size_t index, int32_t num);
  void Set(size_t index, int32_t num); // the nearest that can be chosen
  bool IsAnyChosen() const;

  // Now, and with what is chosen.
  int32_t nowCpRank() const { return RankOf(prevCpExp_); }
  int32_t additionCpRank() const { return RankOf(additionExp()); }
  bool isLevelUp() const { return nowCpRank() < additionCpRank(); }
  int32_t maxCpRank() const { return maxCpRank_; }
  bool isMaxCP() const { return nowCpRank() >= maxCpRank_; }
  int32_t prevCpExp() const { return prevCpExp_; }
  int32_t additionExp() const;

  int32_t NextExp() const; // that is still missing for the next rank
  // How much of its rank that experience fills, 0 to 1.
  float RateOf(int32_t exp) const;

 private:
  int32_t RankOf(int32_t exp) const;
  int32_t StepsToTop(const GiftItemUseInfo& gift) const;

  int32_t charaid_ = 0;
  int32_t prevCpExp_ = 0;
  int32_t maxCpRank_ = 0;
};
