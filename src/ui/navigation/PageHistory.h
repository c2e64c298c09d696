#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/collections/List.h"

// The names of the pages by which the player came, oldest first. It outlives the pages: a step back makes them anew.
class PageHistory {
 public:
  // The name becomes the newest one; where it is there already, what came after it is forgotten.
  void Push(const std::string& page_name) {
    for (int i = list_.Count() - 1; i >= 0; i--) {
      if (list_.datas[i] == page_name) return list_.RemoveRange(i + 1);
    }
    list_.Add(page_name);
  }
  std::string Pop() { return list_.PopBack(); }
  void ApplyBack(int back_num) {
    for (int i = 0; i < back_num; i++) list_.PopBack();
  }

  // The empty text where there is none.
  std::string Get(int index) const { return index >= 0 && index < count() ? list_.datas[index] : ""; }
  int count() const { return list_.Count(); }
  std::string last() const { return list_.Back(); }
  void Clear() { list_.Clear(); }
  void Replace(const std::vector<std::string>& names) {
    list_.Clear();
    for (const std::string& name : names) list_.Add(name);
  }
  Kavik::Collections::List<std::string>& GetList() { return list_; }

 private:
  Kavik::Collections::List<std::string> list_;
};
