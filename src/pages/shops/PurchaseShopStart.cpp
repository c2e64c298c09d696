/*
 * Passes the wanted shop tab, alone or after a year and month of birth, through the integers of a
 * page event. AnyCategory is written as no integer at all.
 */
#include "pages/shops/PurchaseShopStart.h"

#include "ui/navigation/PageEvent.h"

PurchaseShopStart PurchaseShopStart::Of(const PageEvent& ev) {
  return {.category = ev.ints.Count() > 0 ? ev.GetInt(0) : AnyCategory};
}

void PurchaseShopStart::Write(PageEvent& ev) const {
  ev.ints.Clear();
  if (category != AnyCategory) ev.ints.Add(category);
}

BirthMonth BirthMonth::Of(const PageEvent& ev) {
  BirthMonth birth{.year = ev.GetInt(0), .month = ev.GetInt(1)};
  // The tab comes third and may be missing.
  if (ev.ints.Count() > 2) birth.shop.category = ev.GetInt(2);
  return birth;
}

void BirthMonth::Write(PageEvent& ev) const {
  ev.ints.Clear();
  ev.ints.Add(year);
  ev.ints.Add(month);
  if (shop.category != PurchaseShopStart::AnyCategory) ev.ints.Add(shop.category);
}
