/*
 * Gives REPLY_READERS the present, purchase and shop methods whose replies have fields; both
 * purchase cancels and BuyShopLineupLimitBreak are left out, their replies being empty.
 */
#include "records/methods/Shops.h"

#include "records/ReplyReaders.h"

REPLY_READERS(GetPresentList, GetPresent, GetPresentHistory, GetPurchaseShopLineup, PurchaseCheck,
              PurchaseLimitSetBirthDate, AppStorePurchaseStart, AppStorePurchaseProductComplete,
              GooglePlayPurchaseStart, GooglePlayPurchaseComeback, GooglePlayPurchaseProductComplete,
              GooglePlayPurchaseProductRestore, BuyPaypointItem, BuyPurchaseItem, GetPayPointHistory, GetShopList,
              UpdateShop, BuyShopLineups, BuyShopLineupQuantity)
