#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "core/collections/List.h"
#include "core/text/AsciiString.h"

namespace Kavik::Collections {

// The hash by which a dictionary sorts its entries: a whole number or enumeration is its own.
template <class TKey>
struct KeyHash {
  using Argument = const TKey&;

  static int Of(const TKey& key) {
    if constexpr (std::is_enum_v<TKey>) {
      return KeyHash<std::underlying_type_t<TKey>>::Of(static_cast<std::underlying_type_t<TKey>>(key));
    } else if constexpr (!std::integral<TKey>) {
      return KeyHash<uint64_t>::Of(std::hash<TKey>()(key));
    } else if constexpr (sizeof(TKey) <= 4) {
      return static_cast<int>(key);
    } else {
      return static_cast<int>(key ^ key >> 32);
    }
  }
};

template <>
struct KeyHash<AsciiString> {
  using Argument = const AsciiString&;
  static int Of(const AsciiString& key) { return key.GetHashCode(); }
};

// The same on every machine, so that the entries are as well in one order everywhere.
template <>
struct KeyHash<std::string> {
  using Argument = std::string_view;
  static int Of(std::string_view key) {
    uint32_t hash = 2166136261;
    for (char c : key) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619;
    return static_cast<int>(hash);
  }
};

// A map whose entries lie in one list, sorted by the signed hash of their keys: small, quick to walk and to search;
// adding and removing move the entries behind. Callers may walk `list` and remove from it by index. One key can hold
// several values (AddMulti). A missing key gives the default value. Looking up allocates nothing.
template <class TKey, class TValue>
class Dictionary {
 public:
  using Key = typename KeyHash<TKey>::Argument;

  struct KeyValuePair {
    TKey key;
    int hash;
    TValue value;
  };

  List<KeyValuePair> list;

  Dictionary() = default;
  explicit Dictionary(int listCapacity) { list.SetCapacity(listCapacity); }

  void Clear() { list.Clear(); }

  // Tells whether the key is new; the value of a present key changes only with `overwrite`.
  bool Add(Key key, TValue value, bool overwrite = false);
  // The same; listIndex receives the place of the entry.
  bool Add(Key key, TValue value, int& listIndex, bool overwrite = false);
  // One more value, whether or not the key is present.
  void AddMulti(Key key, TValue value);

  // The value of the key, or the default value; good until the dictionary changes.
  const TValue& Item(Key key) const;
  void SetItem(Key key, TValue value) { Add(key, std::move(value), true); }
  // The value in its place, or null.
  TValue* Find(Key key);

  bool TryGetValue(Key key, TValue& value) const;
  bool TryGetValue(Key key, TValue& value, bool withRemove);
  TValue Pop(Key key);
  bool ContainsKey(Key key) const { return GetKeyIndex(key) >= 0; }
  bool Remove(Key key);

  int GetKeyIndex(Key key) const;
  // The first and last entry whose hash is that of the key: also those of other keys that share it.
  bool GetMultiIndexes(Key key, int& startIndex, int& endIndex) const;

  // An entry with the hash if there is one, else the first with a larger hash, else the count; -1 when empty.
  int FindIndex(int hash) const;
  // The entry of the key among the neighbours of the index that share the hash, or -1.
  int FindKeyIndex(Key key, int hash, int index) const;

  void Overwrite(int index, TValue value) { list.datas[index].value = std::move(value); }
  void RemoveAt(int index) { list.RemoveAt(index); }

 private:
  // The first entry whose hash is not smaller, or the count; -1 when empty.
  int FindFirst(int hash) const;
  int HashAt(int index) const { return list.datas[index].hash; }
  bool HasHash(int index, int hash) const { return index >= 0 && index < list.Count() && HashAt(index) == hash; }
  void Insert(int index, Key key, int hash, TValue value);
};

template <class TKey, class TValue>
bool Dictionary<TKey, TValue>::Add(Key key, TValue value, bool overwrite) {
  int listIndex;
  return Add(key, std::move(value), listIndex, overwrite);
}

template <class TKey, class TValue>
bool Dictionary<TKey, TValue>::Add(Key key, TValue value, int& listIndex, bool overwrite) {
  const int hash = KeyHash<TKey>::Of(key);
  const int place = FindIndex(hash);
  listIndex = FindKeyIndex(key, hash, place);
  if (listIndex >= 0) {
    if (overwrite) Overwrite(listIndex, std::move(value));
    return false;
  }
  listIndex = std::max(place, 0);
  Insert(listIndex, key, hash, std::move(value));
  return true;
}

template <class TKey, class TValue>
void Dictionary<TKey, TValue>::AddMulti(Key key, TValue value) {
  const int hash = KeyHash<TKey>::Of(key);
  Insert(std::max(FindIndex(hash), 0), key, hash, std::move(value));
}

template <class TKey, class TValue>
void Dictionary<TKey, TValue>::Insert(int index, Key key, int hash, TValue value) {
  list.Insert(index, KeyValuePair{TKey(key), hash, std::move(value)});
}

template <class TKey, class TValue>
const TValue& Dictionary<TKey, TValue>::Item(Key key) const {
  static const TValue missing{};
  const int index = GetKeyIndex(key);
  return index < 0 ? missing : list.datas[index].value;
}

template <class TKey, class TValue>
TValue* Dictionary<TKey, TValue>::Find(Key key) {
  const int index = GetKeyIndex(key);
  return index < 0 ? nullptr : &list.datas[index].value;
}

template <class TKey, class TValue>
bool Dictionary<TKey, TValue>::TryGetValue(Key key, TValue& value) const {
  const int index = GetKeyIndex(key);
  value = index < 0 ? TValue() : list.datas[index].value;
  return index >= 0;
}

template <class TKey, class TValue>
bool Dictionary<TKey, TValue>::TryGetValue(Key key, TValue& value, bool withRemove) {
  if (!withRemove) return std::as_const(*this).TryGetValue(key, value);
  const int index = GetKeyIndex(key);
  value = index < 0 ? TValue() : std::move(list.datas[index].value);
  RemoveAt(index);
  return index >= 0;
}

template <class TKey, class TValue>
TValue Dictionary<TKey, TValue>::Pop(Key key) {
  return list.PopAt(GetKeyIndex(key)).value;
}

template <class TKey, class TValue>
bool Dictionary<TKey, TValue>::Remove(Key key) {
  const int index = GetKeyIndex(key);
  RemoveAt(index);
  return index >= 0;
}

template <class TKey, class TValue>
int Dictionary<TKey, TValue>::GetKeyIndex(Key key) const {
  const int hash = KeyHash<TKey>::Of(key);
  return FindKeyIndex(key, hash, FindIndex(hash));
}

template <class TKey, class TValue>
bool Dictionary<TKey, TValue>::GetMultiIndexes(Key key, int& startIndex, int& endIndex) const {
  const int hash = KeyHash<TKey>::Of(key);
  startIndex = endIndex = FindIndex(hash);
  if (!HasHash(startIndex, hash)) {
    startIndex = endIndex = -1;
    return false;
  }
  while (HasHash(startIndex - 1, hash)) startIndex--;
  while (HasHash(endIndex + 1, hash)) endIndex++;
  return true;
}

template <class TKey, class TValue>
int Dictionary<TKey, TValue>::FindFirst(int hash) const {
  if (list.Count() == 0) return -1;
  // Written so that each step is a choice of values, not a jump that the processor would have to guess.
  const KeyValuePair* entry = list.datas.data();
  for (int count = list.Count(), half; (half = count / 2) > 0; count -= half) {
    entry += entry[half - 1].hash < hash ? half : 0;
  }
  return static_cast<int>(entry - list.datas.data()) + (entry->hash < hash);
}

template <class TKey, class TValue>
int Dictionary<TKey, TValue>::FindIndex(int hash) const {
  const int first = FindFirst(hash);
  if (!HasHash(first + 1, hash)) return first;
  // Of several it is the one that halving comes upon. New ones go there, so the order of the entries depends on it.
  int low = 0;
  int high = list.Count() - 1;
  if (first == low) return low;
  if (HashAt(high) == hash) return high;
  while (high - low > 4) {
    const int middle = low + (high - low) / 2;
    if (HashAt(middle) == hash) return middle;
    (HashAt(middle) < hash ? low : high) = middle;
  }
  return first;
}

template <class TKey, class TValue>
int Dictionary<TKey, TValue>::FindKeyIndex(Key key, int hash, int index) const {
  if (index < 0) return -1;
  for (int i = index; HasHash(i, hash); i--) {
    if (list.datas[i].key == key) return i;
  }
  for (int i = index + 1; HasHash(i, hash); i++) {
    if (list.datas[i].key == key) return i;
  }
  return -1;
}

template <class TValue>
using IntKeyDictionary = Dictionary<int32_t, TValue>;
template <class TValue>
using UIntKeyDictionary = Dictionary<uint32_t, TValue>;
template <class TValue>
using LongKeyDictionary = Dictionary<int64_t, TValue>;
template <class TValue>
using ULongKeyDictionary = Dictionary<uint64_t, TValue>;
template <class TValue>
using AsciiStringKeyDictionary = Dictionary<AsciiString, TValue>;

} // namespace Kavik::Collections
