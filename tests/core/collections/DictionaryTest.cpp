/*
 * Exercises the dictionary mostly through its public list, whose entries lie sorted by the hash of
 * their key rather than by time of insertion. Small fixed cases pin down what adding, overwriting,
 * reading and removing answer, and KeysOf turns the entries into plain keys so that their order
 * can be compared. Keys that differ but share a hash run through several tests, since there a
 * lookup has to compare the keys themselves. A long random run against std::map then covers
 * mixtures that the fixed cases don't reach.
 */
#include <map>
#include <memory>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/collections/Dictionary.h"
#include "core/collections/DictionaryEx.h"
#include "engine/math/Random.h"

namespace Kavik::Collections {

template <class TKey, class TValue>
std::vector<TKey> KeysOf(const Dictionary<TKey, TValue>& dictionary) {
  std::vector<TKey> keys;
  for (const auto& entry : dictionary.list) keys.push_back(entry.key);
  return keys;
}

// The two 32-bit halves are both 1 and cancel out when combined by xor, which gives the 0 that
// makes this key useful here.
constexpr int64_t collidingKey = (int64_t{1} << 32) + 1; // shares the hash 0 with the key 0

TEST(Dictionary, AddsAndOverwrites) {
  IntKeyDictionary<std::string> dictionary;
  int index;
  EXPECT_TRUE(dictionary.Add(5, "five"));
  // The index tells where the entry ended up at that moment. The entry of -1 goes before that of
  // 5, so it gets 0, and 3 then goes between them and gets 1.
  EXPECT_TRUE(dictionary.Add(-1, "minus", index));
  EXPECT_EQ(index, 0);
  EXPECT_TRUE(dictionary.Add(3, "three", index));
  EXPECT_EQ(index, 1);
  EXPECT_THAT(KeysOf(dictionary), testing::ElementsAre(-1, 3, 5));

  // A key that is there already makes Add return false and keeps the old value, but the index
  // still reports its place. Only the flag in the next Add replaces the value, and the result is
  // false even then.
  EXPECT_FALSE(dictionary.Add(5, "other", index));
  EXPECT_EQ(index, 2);
  EXPECT_EQ(dictionary.Item(5), "five");
  EXPECT_FALSE(dictionary.Add(5, "other", true));
  EXPECT_EQ(dictionary.Item(5), "other");
  dictionary.SetItem(5, "again");
  *dictionary.Find(5) += "!";
  EXPECT_EQ(dictionary.Item(5), "again!");
}

TEST(Dictionary, AnswersMissingKeysWithDefaults) {
  IntKeyDictionary<int> dictionary(0);
  EXPECT_EQ(dictionary.list.Capacity(), 0);
  // The first pass asks an empty list, the second one a list that holds another key. SetItem adds
  // the key 2 in the first pass and overwrites it in the second, so the count stays at 1.
  for (int filled = 0; filled < 2; filled++) {
    // Starts at something other than the default, to show that a failed TryGetValue resets it to
    // 0.
    int value = 7;
    EXPECT_EQ(dictionary.Item(1), 0);
    EXPECT_EQ(dictionary.Find(1), nullptr);
    EXPECT_EQ(dictionary.Pop(1), 0);
    EXPECT_FALSE(dictionary.TryGetValue(1, value));
    EXPECT_EQ(value, 0);
    EXPECT_FALSE(dictionary.Remove(1));
    EXPECT_EQ(dictionary.GetKeyIndex(1), -1);
    dictionary.SetItem(2, 2);
    EXPECT_EQ(dictionary.list.Count(), 1);
  }
}

TEST(Dictionary, TakesValuesOut) {
  // The values can be moved but not copied, so this wouldn't compile if Add, Pop or Item made a
  // copy on the way.
  Dictionary<std::string, std::unique_ptr<int>> dictionary;
  dictionary.Add("one", std::make_unique<int>(1));
  dictionary.Add("two", std::make_unique<int>(2));
  EXPECT_EQ(*dictionary.Pop("one"), 1);
  EXPECT_FALSE(dictionary.ContainsKey("one"));
  EXPECT_EQ(*dictionary.Item("two"), 2);

  LongKeyDictionary<int> numbers;
  numbers.Add(4, 44);
  int value;
  // With the last argument true, the entry is removed as it is read, which is why the list is
  // empty afterwards.
  EXPECT_TRUE(numbers.TryGetValue(4, value, true));
  EXPECT_EQ(value, 44);
  EXPECT_EQ(numbers.list.Count(), 0);
}

TEST(Dictionary, TellsKeysOfOneHashApart) {
  LongKeyDictionary<int> dictionary;
  dictionary.Add(0, 10);
  dictionary.Add(collidingKey, 20);
  // Refused because of the equal key and not because of the equal hash: the value stays 20, while
  // the Add before it was accepted next to the key 0.
  dictionary.Add(collidingKey, 30);
  EXPECT_EQ(dictionary.list.datas[0].hash, dictionary.list.datas[1].hash);
  EXPECT_EQ(dictionary.Item(0), 10);
  EXPECT_EQ(dictionary.Item(collidingKey), 20);
}

TEST(Dictionary, HoldsSeveralValuesUnderOneKey) {
  LongKeyDictionary<int> dictionary;
  dictionary.Add(0xFFFFFFFF, 1); // its hash is -1
  dictionary.Add(9, 2);
  // AddMulti accepts a key again. The hashes are then -1, 0, 0, 0 and 9, with both entries of the
  // key 0 side by side at 1 and 2.
  dictionary.AddMulti(0, 3);
  dictionary.AddMulti(0, 4);
  dictionary.AddMulti(collidingKey, 5);
  int start, end;
  EXPECT_TRUE(dictionary.GetMultiIndexes(0, start, end));
  // The end is exclusive. The entry at 3 has the same hash but belongs to collidingKey, so it lies
  // outside the range.
  EXPECT_EQ(std::pair(start, end), std::pair(1, 3));
  EXPECT_FALSE(dictionary.GetMultiIndexes(1, start, end));
  EXPECT_EQ(std::pair(start, end), std::pair(-1, -1));

  int sum = 0;
  DictionaryEx::Each(dictionary, 0, [&](int value) { sum += value; });
  DictionaryEx::Each(dictionary, 1, [&](int) { FAIL(); });
  EXPECT_EQ(sum, 7);
  DictionaryEx::RemoveMulti(dictionary, 0);
  EXPECT_THAT(KeysOf(dictionary), testing::ElementsAre(0xFFFFFFFF, collidingKey, 9));
}

// The same actions on a dictionary and on a standard map, with keys that often share their hash.
TEST(Dictionary, AgreesWithAMap) {
  engine::Random random(1);
  LongKeyDictionary<int> dictionary;
  std::map<int64_t, int> map;
  for (int step = 0; step < 5000; step++) {
    const int low = random.Int(0, 60), high = random.Int(0, 3);
    // Xor with the high half undoes the one that is already in the low half, so the hash comes out
    // as low alone. For example, low 5 gives the keys 5 and (1 << 32) + 4, both with the hash 5.
    const int64_t key = static_cast<int64_t>(high) << 32 | (low ^ high);
    if (random.Int(0, 3) == 0) {
      ASSERT_EQ(dictionary.Remove(key), map.erase(key) == 1);
    } else {
      // Both sides report true just for a new key, and both take the new value in either case.
      ASSERT_EQ(dictionary.Add(key, step, true), map.insert_or_assign(key, step).second);
    }
    ASSERT_EQ(dictionary.list.Count(), static_cast<int>(map.size()));
  }
  for (const auto& [key, value] : map) EXPECT_EQ(dictionary.Item(key), value);
  EXPECT_TRUE(std::ranges::is_sorted(dictionary.list.datas, {}, [](const auto& entry) { return entry.hash; }));
}

TEST(DictionaryEx, RemovesAllOfAnEntrysOwnKey) {
  Dictionary<std::string, int> dictionary;
  for (int i = 0; i < 3; i++) dictionary.AddMulti("a name too long to lie in the text itself", i);
  dictionary.Add("b", 3);
  const int place = dictionary.GetKeyIndex("a name too long to lie in the text itself");
  // The key passed in is the one inside the list, so it is removed along with its entry. The text
  // is long enough to have storage of its own, which makes it matter when the entry is destroyed
  // while others are still being compared with it.
  DictionaryEx::RemoveMulti(dictionary, dictionary.list.datas[place].key);
  EXPECT_THAT(KeysOf(dictionary), testing::ElementsAre("b"));
}

TEST(Dictionary, TakesEveryKindOfKey) {
  enum class Kind { First, Second = -3 };
  Dictionary<Kind, int> kinds;
  kinds.Add(Kind::First, 1);
  kinds.Add(Kind::Second, 2);
  EXPECT_THAT(KeysOf(kinds), testing::ElementsAre(Kind::Second, Kind::First));

  UIntKeyDictionary<int> words;
  words.Add(1, 1);
  words.Add(0x80000000, 2);
  // As a signed hash 0x80000000 is negative, so it comes before 1 although it is the larger key.
  EXPECT_THAT(KeysOf(words), testing::ElementsAre(0x80000000, 1));

  AsciiStringKeyDictionary<int> names;
  names.Add(AsciiString("xor/one"), 3);
  EXPECT_EQ(names.Item(AsciiString("xor/one")), 3);
  EXPECT_EQ(names.Item(AsciiString("xor/two")), 0);

  const int objects[2] = {};
  Dictionary<const int*, int> pointers;
  pointers.Add(&objects[1], 1);
  EXPECT_EQ(pointers.Item(&objects[1]), 1);
  EXPECT_EQ(pointers.Item(&objects[0]), 0);
}

} // namespace Kavik::Collections
