#pragma once

#include "engine/base/Ref.h"

class ImageEx;

// The ticket that battles against floods take, as the designers have chosen it.
void ShowFloodTicket(const engine::Ref<ImageEx>& image);
