#pragma once

#include "engine/base/Hold.h"

class Page;

// A page that waits for the shop's server or for the device's store gives up after a while: it says so, and the game
// starts anew. While the store asks the player to pay, the client isn't in front, and no time passes.
namespace PurchaseWatch {

engine::Hold Begin();         // the wait, which ends with the hold
void Count(const Page& page); // in each frame

} // namespace PurchaseWatch
