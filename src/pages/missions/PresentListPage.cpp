#include "pages/missions/PresentListPage.h"

#include "ui/Widgets.h"
#include "ui/lists/DynamicListEx.h"

COMPONENT_FIELDS(PresentListPage, lst_Items, go_PresentNoneMessage)

void PresentListPage::OnFrame() {
  constexpr int nearEnd = 5;
  if (isBusy() || !PresentManager::isValid()) return;
  const List& list = Shown();
  if (list.pageNow + 1 >= list.pageMax) return;
  const int center = lst_Items->GetShowCenterIndex();
  if (center != refusedAt_ && center >= int(list.presents.size()) - nearEnd) ShowPage(list.pageNow + 1);
}

void PresentListPage::ShowPage(int32_t page, bool isReset) {
  Load(page,
       {this,
        [this, isReset] {
          const engine::Vector2 velocity = lst_Items->velocity;
          lst_Items->settings.isRepositionWhenInitialize = false;
          DynamicListEx::Initialize(*lst_Items, int(Shown().presents.size()));
          Show(go_PresentNoneMessage, Shown().presents.empty());
          if (!isReset) StartTask(GlideOn(velocity));
          refusedAt_ = -1;
          OnShown();
        }},
       {this, [this](int64_t code, const std::string& text) {
          refusedAt_ = lst_Items->GetShowCenterIndex();
          OnWarning(code, text);
          if (Shown().presents.empty()) PostEvent("[BACK]"); // there is nothing to be seen here
        }});
}

// A list that was on its way doesn't stop for its new rows.
engine::Task<> PresentListPage::GlideOn(engine::Vector2 velocity) {
  co_await engine::NextFrame();
  lst_Items->velocity = velocity;
}
