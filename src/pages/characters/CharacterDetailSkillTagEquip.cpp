#include "pages/characters/CharacterDetailSkillTagEquip.h"

#include <algorithm>
#include <set>

#include "cards/CardManager.h"
#include "cards/SkillTagManager.h"
#include "data/EnumExtensions.h"
#include "engine/ui/graphics/Text.h"
#include "game/characters/CardDetail.h"
#include "pages/characters/GrowthWidgets.h"
#include "shared/cards/SkillTagListItem.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(CharacterDetailSkillTagEquip, go_DoNotHaveTag, go_DoNotSetTag, lst_SetTagList, lst_TagList,
                 txt_TagCost, txt_TagMaxCost)

namespace {

const SkillTagData* FindTag(int32_t id) {
  return SkillTagManager::instance()->skillTags.Find(id);
}

const std::vector<int32_t>& Worn() {
  return SkillTagManager::instance()->editSkillTags.datas;
}

bool IsWorn(int32_t id) {
  return std::ranges::count(Worn(), id) > 0;
}

// Of the player's own cards; the tags that it wears are then the ones that are edited.
template <class Card>
std::shared_ptr<ICardInfo> BeginEdit(int64_t uniqueId) {
  std::shared_ptr<Card> card;
  if (CardManager::instance()->GetCard(uniqueId, card)) {
    SkillTagManager::instance()->InitEditSkillTags(*card->userCardInfo);
  }
  return card;
}

} // namespace

engine::Task<> CharacterDetailSkillTagEquip::OnInitialize(PageEvent& ev) {
  auto& wearer = Visit<CardView>().card; // made anew on the way back, the page has no event that tells it
  if (ev.Has<CardView>()) wearer = ev.Take<CardView>().card;
  if (!wearer) return {};
  const int64_t id = wearer->uniqueId();
  card_ = CardInfoEx::IsAssist(*wearer) ? BeginEdit<AssistCardInfo>(id) : BeginEdit<BattleCardInfo>(id);
  if (!card_) return {};
  CollectTags();
  SetupLists();
  SetNumber(txt_TagMaxCost, card_->data()->cost);
  ShowTags();
  return {};
}

// Those that the player's other cards of the character have won with their last limit break.
void CharacterDetailSkillTagEquip::CollectTags() {
  std::set<std::string_view> names;
  for (const auto& other : CardManager::instance()->CreateCardArray(CardManager::CardListType::Have)) {
    const std::vector<SkillTagData>& tags = other->data()->skillTags;
    const bool isOther = other->cardId() != card_->cardId() && other->data()->charaid == card_->data()->charaid;
    if (isOther && other->status()->limitBreak() > 5 && tags.size() > 5) names.insert(tags[5].name);
  }
  for (const auto& tag : SkillTagManager::instance()->skillTags.list.datas) {
    if (names.contains(tag.value.name)) canSelectSkillTags_.push_back(tag.key);
  }
}

// What is seen

void CharacterDetailSkillTagEquip::SetupLists() {
  FillList<SkillTagListItem>(lst_TagList, 0, this, [this](SkillTagListItem& row, int index) {
    const int32_t id = canSelectSkillTags_[size_t(index)];
    row.ShowTag(FindTag(id), IsWorn(id), "SelectTag");
  });
  FillList<SkillTagListItem>(lst_SetTagList, 0, this, [](SkillTagListItem& row, int index) {
    if (size_t(index) < Worn().size()) row.ShowTag(FindTag(Worn()[size_t(index)]), false, "TakeOffTag");
  });
}

// Both lists stay where the player was.
void CharacterDetailSkillTagEquip::ShowTags() {
  Show(go_DoNotHaveTag, canSelectSkillTags_.empty());
  Show(go_DoNotSetTag, Worn().empty());
  SetNumber(txt_TagCost, EquipCost());
  DynamicListEx::Update(*lst_TagList, int(canSelectSkillTags_.size()));
  DynamicListEx::Update(*lst_SetTagList, int(Worn().size()));
}

int32_t CharacterDetailSkillTagEquip::EquipCost() const {
  int32_t cost = 0;
  for (const int32_t id : Worn()) {
    const SkillTagData* tag = FindTag(id);
    if (tag && tag->tagData) cost += tag->tagData->cost;
  }
  return cost;
}

// What the player does

bool CharacterDetailSkillTagEquip::OnEvent(PageEvent& ev) {
  if (!card_) return Page::OnEvent(ev);
  if (ev.name == "SelectTag" && static_cast<size_t>(ev.id) < canSelectSkillTags_.size()) {
    PutOn(canSelectSkillTags_[ev.id]);
  } else if (ev.name == "TakeOffTag") {
    TakeOff(ev.id);
  } else if (ev.name == "[BACK]") {
    SendTags(false);
  }
  return Page::OnEvent(ev);
}

void CharacterDetailSkillTagEquip::PutOn(int32_t tagId) {
  SkillTagManager& manager = *SkillTagManager::instance();
  const SkillTagData* tag = FindTag(tagId);
  if (IsWorn(tagId)) {
    manager.RemoveEditSkillTag(tagId);
  } else if (EquipCost() + (tag && tag->tagData ? tag->tagData->cost : 0) > card_->data()->cost) {
    return ShowBelt("skill_tag_not_equip", 1);
  } else {
    manager.EquipSkillTag(tagId);
  }
  ShowTags();
}

// Also one that can't be put on again.
void CharacterDetailSkillTagEquip::TakeOff(int32_t index) {
  if (static_cast<size_t>(index) >= Worn().size()) return;
  SkillTagManager::instance()->RemoveEditSkillTag(Worn()[size_t(index)]);
  ShowTags();
}

// The page waits for the answer before it closes. What is refused is sent once more then: only that answer is told.
void CharacterDetailSkillTagEquip::SendTags(bool isLast) {
  const engine::Hold busy = HoldBusy();
  PageManager* pages = PageManager::instance().Get(); // the page may be gone when the answer comes
  SkillTagManager::instance()->SendUpdateTag(card_->cardType(), card_->uniqueId(), {pages, [busy] {}},
                                             {pages, [pages, busy, isLast](int64_t, const std::string& text) {
                                                if (isLast) pages->OpenSystemMessage(text);
                                              }});
}

engine::Task<> CharacterDetailSkillTagEquip::OnFinalize(PageEvent& ev) {
  if (card_ && ev.name != "Cancel" &&
      SkillTagManager::instance()->IsEditSkillTag(card_->cardType(), card_->uniqueId())) {
    SendTags(true);
  }
  return {};
}
