#pragma once

#include "core/collections/Dictionary.h"

// For dictionaries that hold several values under one key.
namespace Kavik::Collections::DictionaryEx {

// Tells the callback each value of the key, in their order.
template <class TKey, class TValue, class Callback>
void Each(Dictionary<TKey, TValue>& dictionary, typename Dictionary<TKey, TValue>::Key key, Callback callback) {
  int start, end;
  dictionary.GetMultiIndexes(key, start, end);
  for (int i = start; i >= 0 && i <= end && i < dictionary.list.Count(); i++) {
    if (auto& entry = dictionary.list.datas[i]; entry.key == key) callback(entry.value);
  }
}

template <class TKey, class TValue>
void RemoveMulti(Dictionary<TKey, TValue>& dictionary, typename Dictionary<TKey, TValue>::Key key) {
  const TKey copy(key); // it may be that of an entry, which goes first
  while (dictionary.Remove(copy)) {
  }
}

} // namespace Kavik::Collections::DictionaryEx
