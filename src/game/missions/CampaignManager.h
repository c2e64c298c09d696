#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/ShopTables.h"
#include "records/enums/Events.h"
#include "records/enums/Home.h"

namespace proto {
struct EventTopCacheInfo;
struct UserPurchaseItemInfo;
} // namespace proto

// Which campaigns make a part of the game cheaper or richer now, and what the player's passes do. Start-up adds it to
// the main object. Ids of books and series may be 0 for any.
class CampaignManager : public ComponentSingleton<CampaignManager> {
 public:
  enum class CampaignGroup : int32_t { None, MainBook };

  // What a purchase does for the player.
  struct PurchaseItemData {
    int32_t purchaseId = 0;
    std::string purchaseItemName;   // of the effect
    std::string purchaseEffectInfo; // of what was bought
    PurchaseItemEffectType type{};
    int32_t type_value = 0;
    int32_t type_targetid = 0;
    uint32_t limitTime = 0; // 0 for ever
    uint32_t enableTime = 0;
  };
  // One campaign; those for several books of one event are joined.
  struct CampaignData {
    int32_t eventTopID = 0;
    CampaignGroup group{};
    bool isHard = false;
    ZunEventType eventType{};
    std::vector<std::shared_ptr<proto::EventTopCacheInfo>> infos;
    bool isPurchaseItemData = false;
    PurchaseItemData purchaseItemData;
  };
  using Campaigns = std::vector<CampaignData>;

  // A part of the game.
  struct CheckContentTypeData {
    ContentType content_type{};
    bool is_hard = false;
    int32_t bookid = 0;
    int32_t series_id = 0;
  };

  // The lists of the last update. Whoever shows one, copies it.
  const Campaigns& campaignInfos() const { return campaignInfos_; }
  const Campaigns& purchaseInfos() const { return purchaseInfos_; }
  const Campaigns& quorinPassInfos() const { return quorinPassInfos_; }
  ContentType nowSelectContentType() const { return nowSelectContentType_; }
  // Without `clear` the campaigns of several contents gather. For home it also notes which ones the player has seen.
  void UpdateEventList(ContentType content_type, bool is_hard, int32_t bookid, int32_t series_id, bool clear);
  void ClearCampaignInfoList() { campaignInfos_.clear(); }

  // The campaigns of several contents, in a list of their own.
  static Campaigns GetCampaignList(std::span<const CheckContentTypeData> checks);
  static bool IsCampaign(ContentType content_type, bool is_hard, int32_t bookid, bool checkPurchaseItem);

  // What a story of the main quest or of an event costs less, in ten-thousandths: the sum of its campaigns.
  int32_t GetCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const;
  bool IsCutStaminaRate(ContentType content_type, bool is_hard, int32_t bookid) const;
  // It costs nothing until it is cleared.
  bool IsStaminaZeroCampaign(ContentType content_type, bool is_hard, int32_t bookid) const;

  static bool IsActivateQuorinPass();
  // The event gives points for stories.
  static bool IsSetDropStoryPointEvent(int32_t eventTopId);
  // What opens the paid rewards of an event: whether the player has it, and its name.
  static bool IsUnlockMainStoryCampaignPurchaseSlot(int32_t eventTopId);
  static std::string GetUnlockPurchaseItemName(int32_t eventTopId);
  // Its event, and the event's part in it, are packed in what an effect is for.
  static constexpr int32_t GetMissionTargetEventTopID(int32_t targetid) {
    return targetid / 100 - targetid / 100000 * 1000;
  }

  COMPONENT(CampaignManager, ComponentSingleton<CampaignManager>)

 private:
  void ListPurchases(ContentType content_type);

  Campaigns campaignInfos_, purchaseInfos_, quorinPassInfos_;
  ContentType nowSelectContentType_{};
};
