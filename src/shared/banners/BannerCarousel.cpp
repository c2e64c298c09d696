/*
 * Moves a row of banners on by a timer and keeps the dots in step. ShowBanners sets up list, dots
 * and the stop callback; OnLateFrame then starts a move when the interval is over, and OnStop
 * lights the dot of the banner in the middle.
 */
#include "shared/banners/BannerCarousel.h"

#include "engine/device/Clock.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(BannerCarousel, lst_BannerList, cmp_SwitcherGroup, switcherObjList)

float BannerCarousel::Interval() const {
  return OutGameSettings::Current().uiSettings.homeBannerInterbal;
}

int32_t BannerCarousel::GetCount() const {
  return lst_BannerList->settings.itemCount;
}

void BannerCarousel::ShowBanners(int32_t count) {
  Show(lst_BannerList, count > 0);
  // With three banners and five dots, the last two dots are hidden.
  for (size_t i = 0; i < switcherObjList.size(); i++) Show(switcherObjList[i], int32_t(i) < count);
  CountAnew();
  DynamicListEx::Initialize(*lst_BannerList, count);
  cmp_SwitcherGroup->SetActiveSwitcherIndex(0);
  cmp_SwitcherGroup->UpdateAllSwitchers();
  lst_BannerList->OnStop = {this, &BannerCarousel::OnStop};
}

void BannerCarousel::CountAnew() {
  snap_ = engine::Clock::Current().RealTime();
}

void BannerCarousel::OnStop() {
  cmp_SwitcherGroup->SetActiveSwitcherIndex(lst_BannerList->GetShowCenterIndex());
}

void BannerCarousel::GoTo(int32_t index) {
  if (GetCount() > 0) lst_BannerList->FocusIndex(index, false);
}

void BannerCarousel::OnLateFrame() {
  const float interval = Interval();
  const double now = engine::Clock::Current().RealTime();
  if (interval <= 0 || GetCount() < 2 || now - snap_ < interval) return;
  const auto pages = PageManager::instance();
  // The time is not renewed here, so an overdue move comes in the first frame in which page and
  // list are at rest.
  if (!pages || !pages->isQuiet() || lst_BannerList->isMove()) return;
  snap_ = now;
  const int32_t next = lst_BannerList->GetShowCenterIndex(0, 0, false) + 1;
  // After the last of three banners next is 3: a looping list gets it as it is, another one goes
  // back to 0.
  GoTo(lst_BannerList->isLoop ? next : next % GetCount());
}
