#pragma once

#include <string>

class Page;

// A page that waits for the shop's server, and not for the player's payment, gives up after a while: it says so, and
// the game starts anew.
namespace PurchaseWatch {

// Called in each frame. The message is a page of its own.
void Count(const Page& page, const std::string& message);

} // namespace PurchaseWatch
