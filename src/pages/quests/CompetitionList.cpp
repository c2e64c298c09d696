/*
 * Builds the row of competitions, with the training in front. UpdateEventList filters and sorts
 * the cached events into eventList, then wraps each in a Competition and adds it as an element.
 * When an element is drawn, Refresh unwraps that data and UpdateItem sets picture, texts and click
 * event. The click carries the event's index, so eventList and the elements must be rebuilt
 * together.
 */
#include "pages/quests/CompetitionList.h"

#include <algorithm>

#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventTopCacheInfoEx.h"
#include "records/player/Events.h"
#include "shared/icons/WidgetPictures.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicElements.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CompetitionListItem, btn_Button, img_Thumbnail, txt_Title, txt_Schedule, go_Base, go_Empty)
COMPONENT_FIELDS(CompetitionList, lst_CompetionList, elementSpaceX)

void CompetitionListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  if (const auto data = element.obj.GetShared<Competition>()) UpdateItem(*data);
}

void CompetitionListItem::UpdateItem(const Competition& data) {
  constexpr int32_t trainingImage = 4000000, emptyImage = 4000001;
  btn_Button->clickEventName = data.isTraining ? "ToTrainingCompetition" : data.event ? "ToCheckCompetition" : "";
  btn_Button->clickEventID = data.index;
  const int32_t image = data.isTraining ? trainingImage : data.event ? data.event->imageid : emptyImage;
  ShowRowPicture(img_Thumbnail, LoadSupportUtility::GetQuestThumbnailAssetPath(image));
  // The training is done here; the title, the schedule and both base objects stay as its model has
  // them.
  if (data.isTraining) return;
  Show(go_Base, bool(data.event));
  Show(go_Empty, !data.event);
  if (!data.event) return;
  enum Text : int32_t { Over = 4, Announced = 5 };
  const auto& schedule = data.event->main_schedule;
  // A notice wins over the schedule. Otherwise the term is shown while main_schedule is available,
  // and the text Over when the event is listed only because its other schedule still is.
  const bool isNotice = EventTopCacheInfoEx::IsNotice(*data.event);
  SetText(txt_Title, data.event->name);
  SetText(txt_Schedule, !isNotice && ScheduleSimpleEx::Available(schedule)
                            ? ScheduleSimpleEx::GetTermString(schedule, false)
                            : Words("event_deadline_caution", isNotice ? Announced : Over));
}

// Those that run come first, the newest before all.
void CompetitionList::UpdateEventList() {
  eventList.clear();
  for (const auto& event : DiffResultDataManagerGen::Current().event_top_cache()) {
    const bool isThere =
        ScheduleSimpleEx::Available(event->main_schedule) || ScheduleSimpleEx::Available(event->schedule);
    if (!event->competitions.empty() && isThere) eventList.push_back(event);
  }
  // Events that aren't open count as 0 and so come last, in the order of the cache. Open times of
  // 300 and 500 with one closed event give 500, 300, closed.
  std::ranges::stable_sort(eventList, std::greater(), [](const auto& event) {
    return EventTopCacheInfoEx::IsOpen(*event) ? event->schedule.open_time : 0;
  });

  enum Model : int { Training, Event };
  engine::Vector2 place, total;
  const auto add = [&](Model model, const CompetitionListItem::Competition& data) {
    lst_CompetionList->AddElement(model, total, place, 0, std::make_shared<CompetitionListItem::Competition>(data));
    // The next element starts one width and one gap further right: with a width of 200 and a gap
    // of 10, that is 210 on.
    place.x += lst_CompetionList->GetModelElementSize(model).x + elementSpaceX;
  };
  lst_CompetionList->ClearElements();
  add(Training, {.isTraining = true});
  for (size_t i = 0; i < eventList.size(); i++) add(Event, {.event = eventList[i], .index = int32_t(i)});
  // Without events, one element of the event model is added with no event in it, which makes
  // UpdateItem show go_Empty.
  if (eventList.empty()) add(Event, {});
  lst_CompetionList->ApplyElements(total);
}
