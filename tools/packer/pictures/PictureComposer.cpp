/*
 * Builds the body of one SVG by recursion: a picture is chosen among its alternatives, values are
 * filled in, ids are made unique, and each picture tag inside goes through the same steps, in a
 * scope linked to the one around it. Problems gather in the caller's list without ending the work.
 * One composer has to serve a whole document, as its counter keeps the ids of different pictures
 * apart.
 */
#include "PictureComposer.h"

#include <set>
#include <stdexcept>

#include "SvgTag.h"
#include "engine/text/Numbers.h"

void PictureComposer::Complain(const Scope* scope, const std::string& problem) {
  std::string complaint = scope ? scope->source.place + ": " + problem : problem;
  if (std::ranges::find(complaints_, complaint) == complaints_.end()) complaints_.push_back(std::move(complaint));
}

std::string PictureComposer::Fill(std::string_view text, const Scope* scope) {
  // The innermost picture wins, and in it a given value beats the source's own; the look comes
  // last. A tint given to the outer picture so reaches an inner one that sets none.
  const auto find = [&](std::string_view name) -> const std::string* {
    for (const Scope* at = scope; at; at = at->outer) {
      for (const TextValues* values : {&at->given, &at->source.values}) {
        if (const auto value = values->find(name); value != values->end()) return &value->second;
      }
    }
    return look_.Find(name);
  };
  return look_.Fill(text, find, [&](std::string_view name) { Complain(scope, "there is no $" + std::string(name)); });
}

bool PictureComposer::Find(std::string_view names, const TextValues& given, const Scope* outer, PictureSource& source) {
  // Of "ruby|gem" the second is tried only when ruby is neither made nor drawn, and "none" ends
  // the search without a complaint.
  for (const std::string& name : SplitWords(names, '|')) {
    if (name == "none") return false;
    if (const auto maker = sheet_.makers.find(name); maker != sheet_.makers.end()) {
      try {
        source = maker->second(given);
        return true;
      } catch (const std::invalid_argument& error) {
        Complain(outer, error.what());
        return false;
      }
    }
    if (const PictureSource* drawn = sheet_.Find(name)) {
      source = *drawn;
      return true;
    }
  }
  if (!names.empty()) Complain(outer, "there is no picture '" + std::string(names) + "'");
  return false;
}

std::string PictureComposer::Compose(std::string_view names, const TextValues& given, const Scope* outer, double& width,
                                     double& height) {
  PictureSource source;
  if (!Find(names, given, outer, source)) return "";
  const Scope scope{given, source, outer};
  // Width and height of the place don't change the picture's own.
  width = engine::ParseDouble(Fill(source.values["width"], &scope)).value_or(0);
  height = engine::ParseDouble(Fill(source.values["height"], &scope)).value_or(0);

  // Values go in first, so an id built from one is renamed in its final form. Inner pictures
  // aren't in the text yet and get their own suffix in their own Compose.
  const std::string body = MakeOwn(Fill(source.body, &scope));
  std::string whole;
  for (size_t at = 0; at < body.size();) {
    const size_t tag = std::min(body.find("<picture ", at), body.size());
    whole.append(body, at, tag - at);
    if (tag == body.size()) break;
    const size_t end = std::min(body.find("/>", tag), body.size() - 2);
    whole += ComposeInner(std::string_view(body).substr(tag, end - tag), scope);
    at = end + 2;
  }
  return whole;
}

std::string PictureComposer::ComposeInner(std::string_view tag, const Scope& scope) {
  TextValues attributes = SvgAttributes(tag);
  const auto take = [&](std::string_view name, const char* otherwise = "") {
    const auto found = attributes.find(name);
    return found == attributes.end() ? otherwise : attributes.extract(found).mapped();
  };
  // Each take removes its attribute; what is left, such as tint, is given to the inner picture.
  const std::string id = take("id"), x = take("x", "0"), y = take("y", "0"), width = take("width"),
                    height = take("height"), view = take("view"), fit = take("fit"), opacity = take("opacity", "1"),
                    turn = take("transform");
  double innerWidth = 0, innerHeight = 0;
  const std::string inner = Compose(id, attributes, &scope, innerWidth, innerHeight);
  if (inner.empty()) return "";

  std::string svg = "<g opacity=\"" + opacity + "\"";
  if (!turn.empty()) svg += " transform=\"" + turn + "\"";
  svg += "><svg x=\"" + x + "\" y=\"" + y + "\" width=\"" + (width.empty() ? SvgNumber(innerWidth) : width);
  svg += "\" height=\"" + (height.empty() ? SvgNumber(innerHeight) : height) + "\" viewBox=\"";
  svg += view.empty() ? "0 0 " + SvgNumber(innerWidth) + " " + SvgNumber(innerHeight) : view;
  svg += '"';
  // A 10 by 10 picture in a place of 40 by 20 is scaled by 4 and cropped here, but by 2 and shown
  // whole otherwise.
  if (fit == "fill") svg += " preserveAspectRatio=\"xMidYMid slice\"";
  if (view.empty() && fit.empty()) svg += " overflow=\"visible\"";
  return svg + ">" + inner + "</svg></g>";
}

// Names inside a picture must not meet those of another one in the same document.
std::string PictureComposer::MakeOwn(std::string_view body) {
  const std::string end = "_" + std::to_string(++count_);
  std::set<std::string_view> names;
  for (size_t at = body.find(" id=\""); at != body.npos; at = body.find(" id=\"", at + 1)) {
    const size_t tag = body.rfind('<', at), close = body.find('"', at + 5);
    // The id of a picture tag tells which picture to put there, so it isn't collected as a name to
    // change.
    if (body.compare(tag, 8, "<picture") != 0) names.insert(body.substr(at + 5, close - at - 5));
  }
  if (names.empty()) return std::string(body);

  // A name stands behind id=" and behind #, up to a quote or a bracket.
  std::string own;
  size_t from = 0;
  for (size_t at = body.find_first_of("#\""); at != body.npos; at = body.find_first_of("#\"", at + 1)) {
    if (body[at] == '"' && !body.substr(0, at).ends_with(" id=")) continue;
    const size_t close = body.find_first_of("\")", at + 1);
    if (close == body.npos) break;
    // Colours such as #ffcc00 and names from the shared defs aren't in the set and stay. With a
    // count of 3, id="a" and url(#a) become id="a_3" and url(#a_3).
    if (!names.contains(body.substr(at + 1, close - at - 1))) continue;
    own.append(body, from, close - from).append(end);
    from = close;
  }
  return own.append(body, from);
}
