#pragma once

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/List.h"
#include "ui/navigation/PageMemory.h"

// The names of the pages by which the player came, oldest first. It outlives the pages: a step back makes them anew.
class PageHistory {
 public:
  // What pages remember, by their names.
  using Memories = std::map<std::string, std::shared_ptr<PageMemory>, std::less<>>;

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
  const Kavik::Collections::List<std::string>& GetList() const { return list_; }
  bool Has(const std::string& page_name) const { return list_.IndexOf(page_name) >= 0; }

  void Clear() { list_.Clear(); }
  // The way that leads back from here on.
  void Replace(std::vector<std::string> names) { list_.SetArray(std::move(names)); }
  // Nobody comes back to that page. It may lie on the way twice: then the newest one goes.
  void Forget(std::string_view page_name) {
    const auto newest = std::find(list_.datas.rbegin(), list_.datas.rend(), page_name);
    if (newest != list_.datas.rend()) list_.datas.erase(std::next(newest).base());
  }
  void Forget(std::initializer_list<std::string_view> page_names) {
    for (const std::string_view name : page_names) Forget(name);
  }

  // A visit begins when a page opens forward, and ends once no way leads back there.
  PageMemory& MemoryOf(const std::string& page_name) {
    std::shared_ptr<PageMemory>& memory = memories_[page_name];
    if (!memory) memory = std::make_shared<PageMemory>();
    return *memory;
  }
  void BeginVisit(const std::string& page_name) { memories_.erase(page_name); }
  void EndVisits(const std::function<bool(const std::string& page_name)>& isOpen) {
    std::erase_if(memories_,
                  [&](const auto& memory) { return list_.IndexOf(memory.first) < 0 && !isOpen(memory.first); });
  }
  const Memories& memories() const { return memories_; }
  // Those of a way that the player goes once more.
  void TakeUp(const Memories& memories) {
    for (const auto& [page_name, memory] : memories) memories_[page_name] = memory;
  }

 private:
  Kavik::Collections::List<std::string> list_;
  Memories memories_;
};
