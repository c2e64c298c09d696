#include "game/items/ItemSimpleDetail.h"

#include "ui/navigation/PageManager.h"

ItemSimpleDetail ItemSimpleDetail::Of(const PageEvent& ev) {
  const auto detail = ev.GetObject(0).GetShared<ItemSimpleDetail>();
  return detail ? *detail : ItemSimpleDetail();
}

void Open(const ItemSimpleDetail& with, const engine::Ref<engine::SceneObject>& beside) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->sender = beside;
  ev->objects.Add(std::make_shared<ItemSimpleDetail>(with));
  PageManager::instance()->systemContext->Change("CommonItemSimpleDetail", ev.obj());
}
