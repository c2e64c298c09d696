#pragma once

class Page;

// A page that waits for the shop's server, and not for the player's payment, gives up after a while: it says so, and
// the game starts anew.
namespace PurchaseWatch {

void Count(const Page& page); // in each frame

} // namespace PurchaseWatch
