#pragma once

#include <cstdint>
#include <vector>

class AssetBundleFiles;
namespace cache {
struct BattleUserCache;
}
namespace proto {
struct EnemyInfo;
}

// Collects what a battle needs: its places, and the models, motions and voices of everybody who fights in it. What is
// missing from the tables or the manifest adds nothing.
class BattleFiles {
 public:
  explicit BattleFiles(AssetBundleFiles& files) : files_(files) {}

  void AddStage(int32_t stageId);
  void AddBasics(); // what all battles have
  void AddBattleCard(int32_t cardId);
  void AddAssistCard(int32_t cardId);

  void AddSelectDeckData(); // the player's own
  // One of another player's decks, counted from 1.
  void CheckDeckCacheAddFiles(const cache::BattleUserCache& user, int32_t deck);
  void CheckAndFilesEnemies(const std::vector<proto::EnemyInfo>& enemies);

 private:
  AssetBundleFiles& files_;
};
