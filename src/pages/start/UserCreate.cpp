/*
 * Posts the event "GraphicSetting" during initialization and waits for nothing.
 */
#include "pages/start/UserCreate.h"

engine::Task<> UserCreate::OnInitialize(PageEvent&) {
  PostEvent("GraphicSetting");
  return {};
}
