#pragma once

#include "engine/base/Hold.h"

class Page;

// A page that waits for the shop's server or for the device's store gives up after a while, and says so. A purchase for
// which only the store owes an answer ends; when the server keeps silent the game starts anew. No time passes while the
// client isn't in front, as when the store asks the player to pay, nor while another page lies above.
namespace PurchaseWatch {

engine::Hold Begin(Page& page); // the wait, which ends with the hold

} // namespace PurchaseWatch
