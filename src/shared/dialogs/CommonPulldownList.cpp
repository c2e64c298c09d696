/*
 * Shows texts in a list at a given place and answers with the one in the middle. `texts` has
 * itemOffset empty rows at either end, so a row index is the index of its text plus itemOffset.
 * OnEvent and OnQuery take that offset off again.
 */
#include "shared/dialogs/CommonPulldownList.h"

#include <algorithm>

#include "engine/objects/MakeTemplate.h"
#include "engine/ui/graphics/Text.h"
#include "ui/lists/FilledList.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonPulldownListItem, txt_Text, btn_Button)

void CommonPulldownList::Needs(engine::TemplateNeeds& needs) {
  needs.On<CommonPulldownListItem>(*lst_List->settings.itemTemplate);
  // As many rows as lie above and below the one in the middle.
  const engine::Vector2 view = lst_List->Get<engine::RectTransform>()->SizeDelta();
  // One column. With an itemOffset of 2 five rows fill the view, so a height of 500 gives rows of
  // 100.
  lst_List->settings.constraintCount = 1;
  lst_List->settings.SetCustomItemSize(view.x, view.y / float(2 * itemOffset + 1));
}

engine::Task<> CommonPulldownList::OnInitialize(PageEvent& ev) {
  const engine::Vector3 place{ev.GetFloat(0), ev.GetFloat(1), ev.GetFloat(2)};
  const engine::Vector2 own = ZunUIUtility::WorldPointToLocalPointRectangle(place, *Get<engine::RectTransform>());
  rt_Base->Object().SetLocalPosition({own.x, own.y, 0});
  // Three texts with an itemOffset of 2 make seven rows, the first text in row 2.
  texts.assign(size_t(itemOffset), "");
  texts.insert(texts.end(), ev.strings.datas.begin(), ev.strings.datas.end());
  texts.insert(texts.end(), size_t(itemOffset), "");
  FillList<CommonPulldownListItem>(lst_List, int(texts.size()), this,
                                   [this](CommonPulldownListItem& row, int index) { row.Show(GetItemText(index)); });
  // Given as the index of the text, without the empty rows.
  lst_List->FocusIndex(ev.GetInt(0), true);
  return {};
}

const std::string& CommonPulldownList::GetItemText(int index) const {
  static const std::string none;
  // The result is a reference, so an index out of range gets a static empty string that outlives
  // the call.
  return index >= 0 && index < int(texts.size()) ? texts[size_t(index)] : none;
}

bool CommonPulldownList::OnEvent(PageEvent& ev) {
  if (ev.name != "item") return Page::OnEvent(ev);
  // With three texts a tap on the empty row 0 gives -2 and focuses text 0, and row 6 gives 4 and
  // focuses text 2. Without texts the upper bound would be -1, which clamp doesn't allow.
  if (ItemCount() > 0) lst_List->FocusIndex(std::clamp(ev.id - itemOffset, 0, ItemCount() - 1), false);
  return true;
}

void CommonPulldownList::OnQuery(PageEvent& ev) {
  ev.id = std::clamp(lst_List->GetShowCenterIndex() - itemOffset, 0, std::max(0, ItemCount() - 1));
}

void CommonPulldownListItem::Show(const std::string& text) {
  btn_Button->clickEventID = nowIndex;
  txt_Text->SetText(text);
}
