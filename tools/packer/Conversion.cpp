/*
 * Puts the place before a problem: "a.json:12: ", or "a.json: " when the line is 0.
 */
#include "Conversion.h"

std::string TellPlace(std::string_view source, int line) {
  std::string place(source);
  if (line > 0) place += ":" + std::to_string(line);
  return place + ": ";
}

void Conversion::Complain(std::string_view problem, int line) {
  complaints.push_back(TellPlace(source_, line).append(problem));
}
