#pragma once

#include <cstdint>

#include "cards/info/SkillTagData.h"
#include "cards/status/CardGrowth.h"
#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"
#include "records/enums/Cards.h"

namespace proto {
struct DiffUserCardUniqueSkilltag;
}

// The unique skill tags that the player owns, and those that a card is being given on its page. Start-up adds it to the
// main object.
class SkillTagManager : public ComponentSingleton<SkillTagManager> {
 public:
  using Done = engine::Callback<void()>;

  Kavik::Collections::IntKeyDictionary<SkillTagData> skillTags; // by the unique tag's id
  Kavik::Collections::List<int32_t> editSkillTags;              // of the card on the page, in the order chosen

  // Begins with what the card wears.
  void InitEditSkillTags(const CardGrowth& card);
  void EquipSkillTag(int32_t skillTagID) { editSkillTags.Add(skillTagID); }
  void RemoveEditSkillTag(int32_t skillTagID) { editSkillTags.Remove(skillTagID); }
  // They are others than the card wears, in whatever order.
  bool IsEditSkillTag(CardType cardType, int64_t cardUniqID) const;
  // Gives them to the card; without a change there is nothing to send, which is a success.
  void SendUpdateTag(CardType cardType, int64_t cardUniqID, const Done& cb_success, const Refused& cb_warning) const;

  void OnDiffUserCardUniqueSkilltagReceive(const proto::DiffUserCardUniqueSkilltag& diff);

  void OnCreated() override;

  COMPONENT(SkillTagManager, ComponentSingleton<SkillTagManager>)
};
