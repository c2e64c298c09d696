#include "BuildId.h"

#include <link.h>

#include "engine/files/Files.h"

namespace {

// Notes are records with a name and a text, each filled up to four bytes.
std::string FindBuildId(const char* notes, size_t size) {
  constexpr std::string_view owner("GNU", 4); // with its end
  const auto filled = [](size_t length) { return (length + 3) / 4 * 4; };
  const char* end = notes + size;
  while (size_t(end - notes) > sizeof(ElfW(Nhdr))) {
    const auto& note = *reinterpret_cast<const ElfW(Nhdr)*>(notes);
    const char *name = notes + sizeof note, *text = name + filled(note.n_namesz);
    if (note.n_type == NT_GNU_BUILD_ID && std::string_view(name, note.n_namesz) == owner) {
      return {text, note.n_descsz};
    }
    notes = text + filled(note.n_descsz);
  }
  return "";
}

int ReadNotes(dl_phdr_info* program, size_t, void* id) {
  for (int i = 0; i < program->dlpi_phnum; i++) {
    const ElfW(Phdr)& part = program->dlpi_phdr[i];
    if (part.p_type != PT_NOTE) continue;
    std::string found = FindBuildId(reinterpret_cast<const char*>(program->dlpi_addr + part.p_vaddr), part.p_memsz);
    if (!found.empty()) *static_cast<std::string*>(id) = std::move(found);
  }
  return 1; // the program itself comes first, its libraries don't matter
}

} // namespace

std::string BuildId() {
  std::string id;
  dl_iterate_phdr(ReadNotes, &id);
  return id.empty() ? engine::ReadFile("/proc/self/exe").value_or("") : id;
}
