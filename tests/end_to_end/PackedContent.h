#pragma once

#include <string>

// The game's content in bundles, for clients that have all pictures: they fetch little.
class PackedContent {
 public:
  // For all who change nothing. It lies beside the test program, and only a newer content or packer makes it anew. Of
  // several test programs that run at once, one packs and the others wait.
  static const PackedContent& Shared();

  // A copy in a folder of its own: its sources may be changed, then packed again.
  explicit PackedContent(std::string folder);

  // Something that the client fetches.
  void AddNews(const std::string& name, const std::string& text = "new") const;
  void Pack();

  std::string Source(const std::string& path) const { return folder_ + "/sources/" + path; }
  std::string Shipped() const { return folder_ + "/packed/shipped"; }
  std::string Server() const { return folder_ + "/packed/server"; }

 private:
  PackedContent() = default;

  std::string folder_;
};
