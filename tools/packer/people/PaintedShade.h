#pragma once

#include "Part.h"

namespace figures {

// Paints the parts darker where little light gets in: below the chin and the hem, between locks and layers of cloth.
void PaintShade(Parts& parts);

} // namespace figures
