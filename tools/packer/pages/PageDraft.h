#pragma once

#include <string>

#include "engine/objects/ComponentClass.h"

// The text of a page that nobody has designed yet: a line for each field of its class, of the kind that fits it. It is
// plain, but of one look with the others.
std::string DraftPage(const engine::ComponentClass& page);
