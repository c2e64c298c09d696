#pragma once

#include <memory>
#include <vector>

#include "ui/navigation/Page.h"

class ICardInfo;

// Gives a card the skill tags that other cards of the same character have won, as many as its cost allows. The
// server hears of the choice when the player goes back.
class CharacterDetailSkillTagEquip : public Page {
 public:
  engine::Ref<engine::SceneObject> go_DoNotHaveTag;
  engine::Ref<engine::SceneObject> go_DoNotSetTag;
  engine::Ref<DynamicList> lst_SetTagList; // what the card wears
  engine::Ref<DynamicList> lst_TagList;    // what it could wear
  engine::Ref<engine::Text> txt_TagCost;
  engine::Ref<engine::Text> txt_TagMaxCost;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnFinalize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;

  COMPONENT_CLASS(CharacterDetailSkillTagEquip, Page)

 private:
  void CollectTags();
  void SetupLists();
  void ShowTags();
  void PutOn(int32_t tagId);
  void TakeOff(int32_t index);
  int32_t EquipCost() const;
  void SendTags(bool isLast);

  std::shared_ptr<ICardInfo> card_;
  std::vector<int32_t> canSelectSkillTags_; // by their unique ids
};
