#pragma once

#include <map>
#include <memory>
#include <typeindex>

// What one page remembers of a visit, whatever the player looks at meanwhile: values by their type, so that a class and
// its base each have their own.
class PageMemory {
 public:
  template <class T>
  T& Get() {
    std::shared_ptr<void>& value = values_[typeid(T)];
    if (!value) value = std::make_shared<T>();
    return *static_cast<T*>(value.get());
  }

 private:
  std::map<std::type_index, std::shared_ptr<void>> values_;
};
