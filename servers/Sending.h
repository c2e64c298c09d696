#pragma once

#include "Settings.h"
#include "servers/http/Http.h"

namespace servers {

// Sends the answer with whatever the fault does to it on its way.
void Send(Connection& connection, HttpAnswer answer, const Fault& fault);

} // namespace servers
