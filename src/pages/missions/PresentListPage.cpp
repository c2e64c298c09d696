/*
 * Shows a list of presents that grows page by page. ShowPage loads the first page and leaves if it
 * is refused; OnFrame then watches the centre row and has FetchPage load more quietly. Both end in
 * ShowList, which builds the rows from Shown. Subclasses pick the list and the request through
 * Shown and Load.
 */
#include "pages/missions/PresentListPage.h"

#include "ui/Widgets.h"
#include "ui/lists/DynamicListEx.h"

COMPONENT_FIELDS(PresentListPage, lst_Items, go_PresentNoneMessage)

void PresentListPage::OnFrame() {
  constexpr int nearEnd = 5;
  if (isBusy() || fetch_ || !PresentManager::isValid() || !Shown().hasMore()) return;
  const int center = lst_Items->GetShowCenterIndex();
  // With 30 presents the next page is asked for once the centre reaches row 25. After a refusal
  // the same centre doesn't ask again, which would otherwise happen on every frame.
  if (center != refusedAt_ && center >= int(Shown().presents.size()) - nearEnd) FetchPage(Shown().pageNow + 1);
}

void PresentListPage::ShowPage(int32_t page) {
  Load(page, {this, &PresentListPage::ShowList},
       {this,
        [this](int64_t code, const std::string& text) {
          OnWarning(code, text);
          PostEvent("[BACK]"); // there is nothing to be seen here
        }},
       false);
}

void PresentListPage::FetchPage(int32_t page) {
  // Both callbacks carry this token, and OnFrame starts no other fetch while fetch_ is set.
  const auto fetch = fetch_.Begin();
  Load(page, {this, [this, fetch] { ShowList(); }},
       {this, [this, fetch](int64_t, const std::string&) { refusedAt_ = lst_Items->GetShowCenterIndex(); }}, true);
}

// A list that was on its way doesn't stop for its new rows.
void PresentListPage::ShowList() {
  const engine::Vector2 velocity = lst_Items->velocity;
  lst_Items->settings.isRepositionWhenInitialize = false;
  DynamicListEx::Initialize(*lst_Items, int(Shown().presents.size()));
  Show(go_PresentNoneMessage, Shown().presents.empty());
  StartTask(GlideOn(velocity));
  refusedAt_ = -1;
  OnShown();
}

engine::Task<> PresentListPage::GlideOn(engine::Vector2 velocity) {
  co_await engine::NextFrame();
  lst_Items->velocity = velocity;
}
