#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "SourceKind.h"
#include "pictures/Pictures.h"
#include "texts/ContentTexts.h"

// The sources below content/, sorted into the bundles that they belong to. The folders say it: a source's path is the
// path by which the game asks for the asset. See content/README.md.
class ContentFolder {
 public:
  // What becomes one or several assets of a bundle.
  struct Item {
    std::string path; // of its source
    std::string name;
    std::string digest; // tells apart what it is made of
    std::function<void(Conversion&)> convert;
    bool isForAnyThread = false;
  };

  // What is drawn for the texts among the sources is kept in the second folder.
  ContentFolder(std::string path, const std::string& keptFolder);

  std::map<std::string, std::vector<Item>> bundles; // by full name
  std::vector<std::string> complaints;
  const Pictures& DrawnPictures() const { return *pictures_; }

 private:
  void ReadOwnFolder(const std::string& folder);
  void ReadCategory(const std::string& category, std::string_view packing);
  void ReadBundle(const std::string& bundle, const std::string& folder);
  void ListTexts(const std::string& keptFolder);
  void AddFile(const std::string& bundle, const std::string& path);
  void AddFolder(const std::string& bundle, const std::string& path, const SourceKind::Rule& rule);
  void Add(const std::string& bundle, Source source, const SourceKind::Rule& rule);
  void Add(const std::string& bundle, Item item);
  std::string Read(const std::string& path);
  std::string NamesInAtlas(std::string_view atlas) const;

  // Names below a folder of content/, sorted; hidden ones are left out.
  std::vector<std::string> Files(const std::string& folder) { return List(folder, false); }
  std::vector<std::string> Folders(const std::string& folder) { return List(folder, true); }
  std::vector<std::string> List(const std::string& folder, bool folders);

  std::string path_;
  std::shared_ptr<const ContentTexts> texts_;
  std::shared_ptr<const Pictures> pictures_; // that the texts tell of
};
