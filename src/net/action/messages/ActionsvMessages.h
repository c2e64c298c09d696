#pragma once

#include "net/action/MessageCatalogue.h"

// Every message between the client and an action server; what plays a server inside the client uses it too.
const Pelmo::MessageCatalogue& AllActionsvMessages();
