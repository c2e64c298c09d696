#pragma once

#include <cstdint>

#include "engine/base/Ref.h"

class ImageEx;

// Shows the logo of those whom a character belongs to, as soon as it has come. False for who belongs to nobody.
bool LoadOrganizationLogo(const engine::Ref<ImageEx>& image, int32_t charaId);
