#pragma once

#include <cstdint>

// What the shop for real money is opened with, and the pages that ask for the month of birth before it.
struct PurchaseShopStart {
  static constexpr int32_t AnyCategory = -1;

  int32_t category = AnyCategory; // a PurchaseShopTop::Category
};

// The month that is to be registered.
struct BirthMonth {
  int32_t year = 0;
  int32_t month = 0;
  PurchaseShopStart shop = {};
};
