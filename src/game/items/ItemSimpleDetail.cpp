/*
 * Opens the small note about a reward in the system context, passing the object beside it as
 * sender.
 */
#include "game/items/ItemSimpleDetail.h"

#include "ui/navigation/PageManager.h"

void Open(const ItemSimpleDetail& with, const engine::Ref<engine::SceneObject>& beside) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->sender = beside;
  ev->Give(with);
  PageManager::instance()->systemContext->Change("CommonItemSimpleDetail", ev.obj());
}
