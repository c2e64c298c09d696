#pragma once

#include <map>
#include <string>
#include <string_view>

class Conversion;

// What designers set for the sprite of a picture stands beside it, in "<picture>.sprite.json".
inline constexpr std::string_view spriteEnding = ".sprite.json";

// One source below content/: a file or a folder that becomes one or several assets, with what lies beside it.
struct Source {
  std::string path; // below content/
  std::string name; // of the asset: without folder and ending
  // The bytes of its files by their paths: itself, its ".sprite.json", or all in the folder.
  std::map<std::string, std::string> files;

  const std::string& Bytes() const { return files.at(path); }
};

// How sources with an ending become assets. Stands beside its converter, in a .cpp file:
//   static const SourceKind tables({.ending = ".csv", .convert = ConvertTable,
//                                   .folder = "tables", .category = "xor/one/container"});
class SourceKind {
 public:
  struct Rule {
    std::string_view ending; // ".png"; ".atlas/" for a folder; empty for files that no other rule fits
    void (*convert)(const Source& source, Conversion& conversion);
    // A folder right below content/ whose files are of this kind, each a bundle of that category and with its own name.
    std::string_view folder = "";
    std::string_view category = "";
    // A file below content/ that all sources of this kind need.
    std::string_view beside = "";
    // An atlas whose pictures the source may link without naming them: it is given their names, one a line.
    std::string_view atlas = "";
    bool isForAnyThread = false; // it makes no objects and components, and shares nothing
  };

  explicit SourceKind(const Rule& rule);

  // The rule with the longest fitting ending. Files of a folder of its own follow the rule of that folder.
  static const Rule* Find(std::string_view fileName, std::string_view folder = "");
  static bool HasFolder(std::string_view folder);
};
