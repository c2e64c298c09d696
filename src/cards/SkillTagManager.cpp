/*
 * Holds the unique tags the player owns, filled from the server's differences, and one list of
 * tags being edited. InitEditSkillTags starts that list from a card, the equip and remove calls
 * change it, and SendUpdateTag sends it if it differs from what the card wears. The list doesn't
 * record its card, so the later calls must name the same one.
 */
#include "cards/SkillTagManager.h"

#include <algorithm>
#include <optional>

#include "cards/CardManager.h"
#include "cards/status/CardGrowth.h"
#include "data/EnumExtensions.h"
#include "data/player/PlayerDataHooks.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Cards.h"

namespace {

// None when the player doesn't own the card.
std::optional<std::vector<int32_t>> WornTags(CardType cardType, int64_t cardUniqID) {
  const CardManager& cards = *CardManager::instance();
  if (EnumExtensions::IsAssistCharaType(cardType)) {
    std::shared_ptr<AssistCardInfo> card;
    if (!cards.GetCard(cardUniqID, card)) return std::nullopt;
    return card->userCardInfo->equip_unique_skilltagids;
  }
  if (EnumExtensions::IsBattleCharaType(cardType)) {
    std::shared_ptr<BattleCardInfo> card;
    if (!cards.GetCard(cardUniqID, card)) return std::nullopt;
    return card->userCardInfo->equip_unique_skilltagids;
  }
  // An empty list, unlike none, still compares: for a type of neither kind any edited tag counts
  // as a change.
  return std::vector<int32_t>();
}

} // namespace

void SkillTagManager::OnCreated() {
  ComponentSingleton::OnCreated();
  PlayerDataHooks::Enter<SkillTagManager>(this);
}

void SkillTagManager::InitEditSkillTags(const CardGrowth& card) {
  editSkillTags.SetArray(card.uniqueSkillTags);
}

bool SkillTagManager::IsEditSkillTag(CardType cardType, int64_t cardUniqID) const {
  const auto worn = WornTags(cardType, cardUniqID);
  // A card the player doesn't own counts as unchanged, so SendUpdateTag reports success for it
  // without a request.
  if (!worn) return false;
  // Worn {3, 5} against edited {5, 3} is no change; {3, 7} is one, as is {3}, by its size.
  return worn->size() != editSkillTags.datas.size() ||
         std::ranges::any_of(editSkillTags.datas, [&](int32_t id) { return std::ranges::count(*worn, id) == 0; });
}

void SkillTagManager::SendUpdateTag(CardType cardType, int64_t cardUniqID, const Done& cb_success,
                                    const Refused& cb_warning) const {
  if (!IsEditSkillTag(cardType, cardUniqID)) return cb_success();
  proto::EquipCardSkillTagInfo info{.is_assist = EnumExtensions::IsAssistCharaType(cardType),
                                    .card_uniqid = cardUniqID};
  // Ids of 0 aren't sent. Taking off all tags sends an empty list.
  std::ranges::copy_if(editSkillTags.datas, std::back_inserter(info.unique_skilltagids),
                       [](int32_t id) { return id != 0; });
  SocialsvProtoGen::Send(
      proto::EquipCardSkillTagSendData{.equip_infos = {info}},
      {NetworkTmpl::isoc(), [cb_success](std::shared_ptr<proto::EquipCardSkillTagReceiveData>) { cb_success(); }},
      cb_warning);
}

void SkillTagManager::OnDiffUserCardUniqueSkilltagReceive(const proto::DiffUserCardUniqueSkilltag& diff) {
  const auto tags = CardSkilltagContainer::instance();
  for (const proto::UserCardUniqueSkilltagInfo& owned : diff.modify) {
    // The server names a tag by its unique id, while SkillTagData is made from the row's key. Tags
    // without a row are passed over.
    const auto tag = std::ranges::find(tags->items, owned.unique_skilltagid, &CardSkilltagRow::uniqueSkilltagId);
    if (tag != tags->items.end()) skillTags.Add(owned.unique_skilltagid, SkillTagData(tag->key));
  }
}
