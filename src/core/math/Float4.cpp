/*
 * Joins the four components in order, separated by commas.
 */
#include "core/math/Float4.h"

#include "engine/text/Numbers.h"

std::string Float4::ToString() const {
  using engine::ToText;
  return ToText(x) + ", " + ToText(y) + ", " + ToText(z) + ", " + ToText(w);
}
