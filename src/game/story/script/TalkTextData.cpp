/*
 * Reads the lines of a talk from a CSV text into a map by their numbers, and finds out which
 * character speaks each. LoadTalk starts a task that fetches the asset, hands its text to Import
 * and then calls back; GetTalk answers from the map afterwards. Speakers are looked up in the
 * character table, so that has to be there before Import, or all but the player get 0.
 */
#include "game/story/script/TalkTextData.h"

#include "assets/files/TextAsset.h"
#include "assets/load/AssetLoader.h"
#include "core/text/CsvReader.h"
#include "data/tables/CharaTables.h"
#include "engine/text/Numbers.h"
#include "engine/text/Replace.h"

namespace {

std::string WithoutSpaces(std::string_view text) {
  return engine::Replace(engine::Replace(std::string(text), " ", ""), "　", "");
}

template <class Fits>
int32_t FirstChara(Fits fits) {
  const auto table = CharaContainer::instance();
  if (!table) return 0;
  for (const CharaRow& row : table->items) {
    if (fits(row)) return row.key;
  }
  return 0;
}

} // namespace

void TalkTextData::LoadTalk(AssetLoader* loader, const std::string& asset_name,
                            const engine::Callback<void()>& callback) {
  if (loader) loader->StartTask(Load(loader, asset_name, callback));
}

// The parameters are taken by value because the task goes on after LoadTalk has returned, when the
// caller's string may be gone.
engine::Task<> TalkTextData::Load(engine::Ref<AssetLoader> loader, std::string asset_name,
                                  engine::Callback<void()> callback) {
  const auto load = loader->Load<TextAsset>(AssetPath("xor/one/adv_talk/" + asset_name));
  co_await loader->Wait();
  const TextAsset* text = load ? load->GetAsset<TextAsset>() : nullptr;
  // A file that can't be had reads as empty text: the old lines are dropped and the callback still
  // comes.
  Import(text ? text->text() : "");
  callback();
}

void TalkTextData::Import(std::string_view text) {
  Clear();
  for (CsvReader csv{std::string(text)}; !csv.isAllEnd(); csv.NextLine()) {
    std::string mark, number, unread;
    csv.Pop(mark);
    csv.Pop(number);
    const auto talkId = engine::ParseInt(number);
    if (mark.find('#') != mark.npos || !talkId) continue;

    TalkItem item;
    item.talkId = *talkId;
    // The fields are popped in the order of the columns; the last of these is only popped to get
    // past it.
    for (std::string* field : {&item.name, &item.displayName, &item.costume, &item.message, &unread}) csv.Pop(*field);
    csv.Pop(item.voiceId);
    csv.Pop(item.emotion);
    csv.Pop(item.lockAt);
    item.charaId = CharaNameToCharaIdSimple(item.name);
    if (item.charaId == PlayerId) item.name = "<player>";
    // emplace keeps what is there, so of two lines with the same number the first one counts.
    textItemList_.emplace(item.talkId, std::move(item));
  }
}

TalkTextData::TalkItem* TalkTextData::GetTalk(int32_t talk_id) {
  const auto found = textItemList_.find(talk_id);
  return found == textItemList_.end() ? nullptr : &found->second;
}

int32_t TalkTextData::CharaNameToCharaIdSimple(std::string_view speaker) {
  if (speaker == "主人公") return PlayerId;
  if (speaker.empty()) return 0; // many have no short name
  return FirstChara([speaker](const CharaRow& row) { return row.name == speaker || row.short_name == speaker; });
}

int32_t TalkTextData::CharaNameToCharaId(std::string_view speaker) {
  // PlayerId is -1 and not 0, so the player too is found here and never reaches the looser search.
  if (const int32_t exact = CharaNameToCharaIdSimple(speaker)) return exact;
  const std::string plain = WithoutSpaces(speaker);
  // A speaker made only of spaces would otherwise match any row whose name is empty.
  if (plain.empty()) return 0;
  return FirstChara([speaker, &plain](const CharaRow& row) {
    if (WithoutSpaces(row.name) == plain) return true;
    // Without this check an empty short name would be found in every speaker, and the first such
    // row would win.
    return !row.short_name.empty() &&
           (speaker.find(row.short_name) != speaker.npos || WithoutSpaces(row.short_name) == plain);
  });
}
