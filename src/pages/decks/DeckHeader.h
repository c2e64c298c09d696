#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Signal.h"
#include "engine/objects/SceneObject.h"
#include "records/enums/CardViews.h"

class ViewStatusController;
namespace engine {
class Text;
}

// Stands above a list of decks or of their members.
class DeckHeader : public engine::Component {
 public:
  engine::Ref<engine::Text> txt_DeckName;
  engine::Ref<engine::Text> txt_TotalStreng;
  engine::Ref<engine::Text> txt_Cost;
  engine::Ref<engine::SceneObject> go_FilterDisable; // over the filter's button while it can't be used
  engine::Ref<ViewStatusController> cmp_ViewStatus;

  std::string DeckName() const;
  void SetDeckName(const std::string& name);
  int32_t TotalStreng() const { return totalStreng_; }
  void SetTotalStreng(int32_t power); // up to 999, like the cost
  int32_t Cost() const { return deckCost_; }
  void SetCost(int32_t cost);
  void SetFillterDisable(bool isDisable);

  void ChangeViewStatus(ViewStatus viewStatus);
  void NextViewStatus();
  engine::Connection AddChangeViewStatusEvent(const engine::Callback<void(ViewStatus)>& cb);

  COMPONENT_CLASS(DeckHeader, Component)

 private:
  int32_t totalStreng_ = 0;
  int32_t deckCost_ = 0;
};
