#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/List.h"
#include "core/objects/ComponentSingleton.h"
#include "data/tables/UserTables.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/enums/Rewards.h"

namespace proto {
struct CheckUserTitleReceiveData;
struct SetUserTitleReceiveData;
struct UserUserTitleInfo;
} // namespace proto

enum class UserTitleSortType : int32_t { Rarity, Name, Time };

// The titles that the player has or could earn. Start-up adds it to the main object; the page of the titles fills it.
// Of a chain, whose titles are earned one after the other, only one is listed: the highest, or the first to be earned.
class ProfileManager : public ComponentSingleton<ProfileManager> {
 public:
  struct UserTitleData {
    int32_t id = 0;
    bool enable = false; // the player has it
    bool isNew = false;
    uint32_t gettime = 0;
    Rarity rarity{};
    int32_t rarityBadge = 0; // its step among those of one rarity
    int32_t group = 0;
    const UserTitleRow* item = nullptr;
    std::shared_ptr<proto::UserUserTitleInfo> info; // null when the server knows of none

    int32_t param() const;
  };

  static constexpr std::string_view CheckSingleTitleDetaiEvent = "ToSingleDetail", CheckTitleDetaiEvent = "ToDetail";

  Kavik::Collections::List<UserTitleData> userTitles;
  int32_t haveUserTitleCount = 0;
  // The player's last choice; 1 sorts upwards.
  UserTitleSortType userTitleSortType = UserTitleSortType::Rarity;
  int32_t userTitleSortDir = 0;

  void UpdateUserTitleList();
  void SortUserTitleList(UserTitleSortType sort_type, int32_t dir);
  const UserTitleData* GetUserTitle(int32_t id) const; // null when it isn't listed

  static int32_t CompareToTitleID(int32_t title_id_a, int32_t title_id_b);
  static bool IsNotUpgradeTitle(int32_t titleID); // it belongs to no chain
  static bool IsNotEntryData(const UserTitleData& entryData, const UserTitleData& alreadyEntryData);
  // The title of its chain that comes after it; 0 when there is none.
  static int32_t GetNextTitleID(int32_t titleId);

  // The event that opens the right dialog about a title.
  static std::string_view GetTitleIconDetailEvent(const UserTitleData& data);
  // How it is earned, and what it says of itself.
  static std::string GetUserTitleLookupText(int32_t id, int32_t param);
  static std::string GetUserTitleInfoText(const UserTitleRow* item, int32_t param);

  // The two titles that the player shows; 0 for none.
  static void SendSetUserTitle(
      const std::vector<int32_t>& id,
      const engine::Callback<void(std::shared_ptr<proto::SetUserTitleReceiveData>)>& cb_success,
      const Refused& cb_warning);
  // They aren't new any more.
  static void SendCheckUserTitle(
      const std::vector<int32_t>& ids,
      const engine::Callback<void(std::shared_ptr<proto::CheckUserTitleReceiveData>)>& cb_success = {},
      const Refused& cb_warning = {});

  COMPONENT(ProfileManager, ComponentSingleton<ProfileManager>)

 private:
  void AddUserTitleList(const std::vector<UserTitleRow>& items);
  void RemoveOthersOfChains();
};
