/*
 * Reads pictures out of .svg files by searching their text, and composes whole documents from
 * them. A picture can build on another only if that one was read before. An error ends the reading
 * of its file but keeps the pictures already taken from it. Composing leaves the body to a
 * PictureComposer and adds the shared defs and the gradients around it.
 */
#include "PictureSheet.h"

#include "PictureComposer.h"
#include "SvgTag.h"
#include "engine/text/Numbers.h"
#include "tools/packer/texts/TextError.h"

using engine::Vector4;

std::string SvgNumber(double number) {
  // 12.34 becomes 12.3; -0.04 rounds to -0, which adding 0.0 turns into 0.
  return engine::ToText(std::round(number * 10) / 10 + 0.0); // never "-0"
}

PictureSheet::PictureSheet(const ContentTexts& texts, const Look& look) : look_(look) {
  for (const ContentTexts::File& file : texts.Find(".svg")) {
    try {
      Read(file);
    } catch (const TextError& error) {
      complaints.emplace_back(error.what());
    }
  }
}

void PictureSheet::Read(const ContentTexts::File& file) {
  const std::string& text = file.text;
  const size_t firstPicture = text.find("<svg id=");
  // Only defs ahead of the first picture are shared; those inside a picture stay in its body. With
  // no defs at all, from is npos and the test fails.
  if (const size_t from = text.find("<defs>"), to = text.find("</defs>"); from < firstPicture && to < text.size()) {
    shared_ += text.substr(from + 6, to - from - 6);
  }
  const size_t root = text.find("<svg ");
  std::string atlas;
  if (root < firstPicture)
    atlas = SvgAttributes(std::string_view(text).substr(root, text.find('>', root) - root))["atlas"];

  int line = 1;
  for (size_t at = firstPicture, counted = 0; at != text.npos; at = text.find("<svg id=", at + 1)) {
    line += int(std::count(text.begin() + std::ptrdiff_t(counted), text.begin() + std::ptrdiff_t(at), '\n'));
    counted = at;
    const std::string place = file.path + ":" + std::to_string(line);
    const size_t close = text.find('>', at);
    if (close == text.npos) throw TextError(place, "this tag has no end");
    const std::string_view head = std::string_view(text).substr(at, close - at);

    TextValues own = SvgAttributes(head);
    const std::string name = own.extract("id").mapped();
    PictureSource source;
    // A picture made like another starts with its values and body, and its own values then replace
    // those of the same name. The atlas isn't taken over: it is the tag's own or the file's.
    if (const auto like = own.extract("like"); !like.empty()) {
      const PictureSource* base = Find(like.mapped());
      if (!base) throw TextError(place, "there is no picture '" + like.mapped() + "' before it");
      source = *base;
    }
    source.place = place;
    const auto ownAtlas = own.extract("atlas");
    source.atlas = ownAtlas.empty() ? atlas : ownAtlas.mapped();
    for (auto& [key, value] : own) source.values[key] = value;
    for (const char* size : {"width", "height"}) {
      if (!source.values.contains(size)) throw TextError(place, name + " has no " + size);
    }
    if (!head.ends_with('/')) {
      // The first closing tag ends the picture, so its body can't hold an svg of its own.
      const size_t end = text.find("</svg>", close);
      if (end == text.npos) throw TextError(place, name + " has no end");
      source.body = text.substr(close + 1, end - close - 1);
    }
    if (const PictureSource* other = Find(name)) throw TextError(place, name + " is also at " + other->place);
    // These point into the values of source, so they have to be used before it is moved into the
    // map.
    const auto piece = source.values.find("wear"), layer = source.values.find("layer");
    if (piece != source.values.end() && layer != source.values.end()) {
      garments_.push_back({name, piece->second, layer->second});
    }
    sources_.emplace(name, std::move(source));
    names_.push_back(name);
  }
}

const PictureSource* PictureSheet::Find(std::string_view name) const {
  const auto found = sources_.find(name);
  return found == sources_.end() ? nullptr : &found->second;
}

PictureSheet::Frame PictureSheet::FrameOf(const PictureSource& source) const {
  const auto numberOf = [&](const std::string& text) { return engine::ParseFloat(text).value_or(0); };
  Frame frame{{numberOf(source.values.at("width")), numberOf(source.values.at("height"))}, Vector4(0)};
  if (const auto border = source.values.find("border"); border != source.values.end()) {
    const std::vector<std::string> edges = SplitWords(border->second, ' ');
    // Four numbers stand for the four edges; with another count the first serves for all, so "8"
    // means 8 on each.
    for (size_t i = 0; i < 4; i++) frame.border[int(i)] = numberOf(edges[edges.size() == 4 ? i : 0]);
  }
  return frame;
}

PictureSheet::Document PictureSheet::Compose(std::string_view names, const TextValues& values) const {
  Document document;
  PictureComposer composer(*this, look_, document.complaints);
  const std::string body = composer.Compose(names, values, document.width, document.height);
  // Light comes last, when values are filled in and its colours are known. The gradients, named
  // after their colours, are so never renamed by the composer.
  document.svg =
      Light("<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" viewBox=\"0 0 " +
            SvgNumber(document.width) + " " + SvgNumber(document.height) + "\"><defs>" + composer.Fill(shared_) +
            "</defs>" + body + "</svg>");
  return document;
}

// Puts a gradient in the place of each lit(#ffcc00) and soft(#ffcc00).
std::string PictureSheet::Light(std::string svg) const {
  constexpr struct {
    std::string_view name;
    double lighter, darker;
  } lights[] = {{"lit", 3, 2.4}, {"soft", 2, 1.1}};
  std::string gradients, lit;
  lit.reserve(svg.size() + svg.size() / 4);
  std::set<std::string> made;
  size_t from = 0;
  for (size_t at = svg.find("(#"); at != svg.npos; at = svg.find("(#", at + 1)) {
    for (const auto& light : lights) {
      const size_t start = at - light.name.size();
      // url(#a) has the same "(#" but neither name before it, and is left alone. The first test
      // also catches a start that wrapped below zero.
      if (at < light.name.size() || svg.compare(start, light.name.size(), light.name) != 0) continue;
      const std::string colour = svg.substr(at + 1, 7), name = std::string(light.name) + colour.substr(1);
      lit.append(svg, from, start - from).append("url(#" + name + ")");
      from = svg.find(')', at) + 1;
      // A colour used twice shares one gradient: both places of lit(#ffcc00) become
      // url(#litffcc00), with a single definition.
      if (!made.insert(name).second) break;
      gradients += "<linearGradient id=\"" + name +
                   "\" x1=\".1\" y1=\"0\" x2=\".75\" y2=\"1\"><stop offset=\"0\" stop-color=\"" +
                   look_.Shade(colour, '+', light.lighter) + "\"/><stop offset=\".42\" stop-color=\"" + colour +
                   "\"/><stop offset=\"1\" stop-color=\"" + look_.Shade(colour, '-', light.darker) +
                   "\"/></linearGradient>";
      break;
    }
  }
  lit.append(svg, from);
  // Compose writes the defs tag even when nothing is shared, so this finds it.
  return lit.insert(lit.find("<defs>") + 6, gradients);
}
