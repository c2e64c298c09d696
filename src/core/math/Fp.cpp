#include "core/math/Fp.h"

#include "core/math/FpUtility.h"

namespace Kavik {

std::string Fp::ToString() const {
  return FpUtility::ToString(raw_);
}

} // namespace Kavik
