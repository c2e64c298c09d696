#pragma once

#include "engine/base/UnderWay.h"
#include "engine/math/Vectors.h"
#include "game/missions/PresentManager.h"
#include "ui/navigation/Page.h"

// What the present box and its history share: a list whose next page comes when its end is near.
class PresentListPage : public Page {
 public:
  engine::Ref<DynamicList> lst_Items;
  engine::Ref<engine::SceneObject> go_PresentNoneMessage;

  void OnFrame() override;

  COMPONENT_CLASS(PresentListPage, Page)

 protected:
  using List = PresentManager::List;

  // The first one, before anything is there to be seen.
  void ShowPage(int32_t page);
  // While the player does something else.
  void FetchPage(int32_t page);
  void ShowList();
  virtual const List& Shown() const { return PresentManager::instance()->box; }
  virtual void Load(int32_t /*page*/, const PresentManager::Done& /*success*/, const Refused& /*warning*/,
                    bool /*isQuiet*/) {}
  virtual void OnShown() {}
  virtual void OnWarning(int64_t code, const std::string& text) { CommonWarningCallback(code, text); }

 private:
  engine::Task<> GlideOn(engine::Vector2 velocity);

  engine::UnderWay fetch_;
  int refusedAt_ = -1; // the next page isn't asked for again until the list has moved from there
};
