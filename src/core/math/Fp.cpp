/*
 * Passes the raw steps on to be written as decimals.
 */
#include "core/math/Fp.h"

#include "core/math/FpUtility.h"

std::string Fp::ToString() const {
  return FpUtility::ToString(raw_);
}
