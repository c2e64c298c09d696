#include "pages/start/UserCreate.h"

engine::Task<> UserCreate::OnInitialize(PageEvent& ev) {
  PostEvent("GraphicSetting");
  return Page::OnInitialize(ev);
}
