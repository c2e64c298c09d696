#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/player/PlayerList.h"
#include "data/tables/RuneTables.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/enums/Rewards.h"

class BattleCardInfo;
class RuneInventoryManager;
namespace proto {
struct ExtendRuneInventoryPayPointSendData;
struct LockRuneSendData;
struct UserRuneInfo;
} // namespace proto

// A rune of the player with its row. Both are there.
struct RuneData {
  std::shared_ptr<const proto::UserRuneInfo> userRune;
  const ItemRuneRow* runeItem = nullptr;

  int64_t uniqid() const;
  int32_t runeId() const;
  bool isRefine() const;
  bool isReinforce() const;
};

// What runes are worth: by themselves, by their sub effects and as sets, with the texts that say so. Runes that the
// player no longer has count for nothing. Start-up adds the manager to the main object.
class RuneManager : public ComponentSingleton<RuneManager> {
 public:
  using Done = engine::Callback<void()>;

  static constexpr int32_t SlotCount = 5; // of a battle card; the last two have to be opened

  RuneManager();
  ~RuneManager() override;

  RuneInventoryManager& inventoryManager() const { return *inventoryManager_; }

  // Runes as they would be: who looks for edited ones finds a clone in place of the player's own. Clones are worn by
  // nobody.
  std::map<int64_t, std::shared_ptr<proto::UserRuneInfo>> editUserRuneList;
  static std::shared_ptr<proto::UserRuneInfo> CloneUserRuneInfo(const proto::UserRuneInfo& rune);
  void UndoEditRune() { editUserRuneList.clear(); }
  void ClearEditRune() { UndoEditRune(); }

  // Null while the player's data isn't there, and for a rune that the player hasn't got.
  static const PlayerList<proto::UserRuneInfo>* userRuneInfos();
  std::shared_ptr<proto::UserRuneInfo> GetUserRuneInfo(int64_t uniq_id, bool findEdit = false) const;
  std::shared_ptr<RuneData> GetRune(int64_t uniq_id, bool findEdit = false) const;
  static int32_t GetRuneNum(int32_t rune_id);

  // What runes worn together add to a value of a card: by themselves, by their sub effects and as a set.
  int32_t GetRuneStatus(double value, std::span<const int64_t> uniq_ids, StatusType type) const;
  int32_t GetRuneEffectStatus(std::span<const int64_t> uniq_ids, StatusType type, ItemRuneEffectType effect_type) const;
  int32_t GetSetEffectStatus(std::span<const int64_t> uniq_ids, StatusType type, ItemRuneEffectType effect_type) const;

  // One rune by itself, with its sub effects.
  static int32_t GetEffectPowerByType(const proto::UserRuneInfo& rune, ItemRuneEffectType effect_type, StatusType type);
  // What those runes give by being of one set, the sets in the order of their names.
  std::vector<RuneEffects::ActiveSet> GetActiveSetRunes(std::span<const int64_t> uniq_ids) const;
  int32_t CountSetEffect(const std::string& setName, std::span<const int64_t> uniq_ids) const;

  // "32", "12.5%"
  static std::string GetEffectText(ItemRuneEffectType type, int32_t value);
  static std::string GetMainEffectPower(int32_t rune_id, int32_t lv);
  // "HP+40"; empty for none.
  static std::string GetSubEffectText(int32_t sub_id);

  static int32_t GetMaxLevelByRarity(Rarity rarity);
  static int32_t GetRefineNeedNumByRarity(Rarity rarity);
  static int32_t nowStorageMax();
  static bool CanExtendStorage(); // the player can buy more

  void SendLockRune(const proto::LockRuneSendData& request, const Done& success, const Refused& warning);
  void SendRuneStorageExtend(const proto::ExtendRuneInventoryPayPointSendData& request, const Done& success,
                             const Refused& warning);

  bool CheckCardPowerupRankForEquipRune(int32_t slot, int64_t cardUniqId) const; // the slot is open
  static int32_t GetMinPowerupRankForRuneEquip(int32_t slot);                    // that opens it, as players are told
  // The page is about to open that puts runes on a card: not for a slot that is still shut.
  void OnBeforeChangeCancel(const std::string& now_page, int32_t slot, int64_t cardUniqId) const;

  COMPONENT(RuneManager, ComponentSingleton<RuneManager>)

 private:
  std::unique_ptr<RuneInventoryManager> inventoryManager_;
};
