#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "tools/packer/texts/ContentTexts.h"

// A picture that the game asks for by a path, and what it shows.
struct WantedPicture {
  std::string path;  // "xor/one/ui_atlas/common.atlas/ok" is a part of an atlas
  std::string names; // of pictures in the sources *.svg, "ruby|gem"
  TextValues values;
  std::string place; // the line that wants it
  float scale = 1;   // its pixels in one unit
};

// Files ".pictures.txt" say which pictures there are and what they show. Lines:
//   from   path                                       picture             values                   if ...
//   item   xor/one/icon_item/icon_item_{image:D9}     item_{type}|item    tint=${element}          if type=CardStatusup
// `from` is a table of content/tables, a list of these files, or numbers as 1..13 (field n); "a,b" joins two. Each row
// gives a picture.
//   {image}                    a field of the row       {image:D9} with nine digits    {type:lower} in small letters
//   {color+1:D3} {key/100}     reckoned                 {imageid|key} the first that is neither empty nor 0
//   {charaid>chara.name}       a field of the row of another table that has this key
// A list:  list money id sign    and its rows below, indented. `values card who={charaid} ...` are values that lines
// take with +card. An earlier line wins when two name the same path.
class PictureRules {
 public:
  explicit PictureRules(const ContentTexts& texts);

  std::vector<WantedPicture> pictures;
  std::vector<std::string> complaints;

 private:
  struct Table {
    std::vector<TextValues> rows;
    std::unordered_map<std::string, size_t> byKey;

    void Add(TextValues row);
  };
  struct Rule {
    std::string place;
    std::vector<std::string> words;
  };

  void ReadLines(const ContentTexts& texts);
  void Apply(const Rule& rule);
  bool Meets(const Rule& rule, size_t firstCondition, const TextValues& row);

  const Table& TableOf(const std::string& name);
  Table ReadTable(const std::string& name);
  std::string Fill(std::string_view text, const TextValues& row);
  std::string FieldOf(std::string_view text, const TextValues& row);

  const ContentTexts& texts_;
  std::vector<Rule> rules_;
  std::map<std::string, std::vector<std::string>> shared_; // what lines take with +name
  std::map<std::string, Table> tables_;
  std::string_view place_; // of the rule that is applied
};
