#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Conversion.h"
#include "pictures/Pictures.h"
#include "texts/ContentTexts.h"

// What the texts of content/ tell of together: pages, pictures, people. Kinds of texts add to it.
struct TextAssets {
  struct Asset {
    std::string path;   // by which the game asks for it, "xor/one/icon_item/icon_item_000000001"
    std::string source; // the file, and the line if there is one, that wants it
    std::string digest; // tells apart all that it is made of
    std::function<void(Conversion&)> convert;
    bool isForAnyThread = false; // see SourceKind::Rule
  };

  std::shared_ptr<const ContentTexts> texts;
  std::shared_ptr<const Pictures> pictures;
  std::vector<Asset> assets;
  std::vector<std::string> complaints; // with file and line
  std::string keptFolder;              // for what takes long to make; it is made anew while this is empty
  bool isSketch = false;               // all is plain, and there at once
};

// Texts that make assets not one by one, as a SourceKind does, but together. Stands in a .cpp file beside its
// converter:
//   static const TextKind pages(ListPages);
class TextKind {
 public:
  using List = void (*)(TextAssets& assets);

  explicit TextKind(List list);

  static void ListAll(TextAssets& assets);
};
