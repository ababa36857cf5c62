#include "bundles/PackBundles.h"

#include <fnmatch.h>
#include <openssl/evp.h>
#include <zip.h>

#include <algorithm>
#include <functional>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "ContentError.h"
#include "Files.h"
#include "Rows.h"
#include "bundles/BundleRecords.h"

namespace tools {

namespace fs = std::filesystem;
using game::AssetManifestInfo;
using game::BundleManifestInfo;
using game::BundleNames;
using game::ResourceToolsManifest;

namespace {

constexpr std::string_view pictureIndex = "pictures/pictures.index";

struct Bundle {
  BundleManifestInfo entry;
  std::vector<std::string> patterns;
  std::map<std::string, std::string> files;  // by their places in the content
};

std::string HashOf(std::string_view bytes) {
  unsigned char sum[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(bytes.data(), bytes.size(), sum, &length, EVP_md5(), nullptr);
  std::string text;
  for (unsigned i = 0; i < length; ++i) text += fmt::format("{:02x}", sum[i]);
  return text;
}

std::vector<std::string> FilesIn(const fs::path& content) {
  std::vector<std::string> files;
  auto options = fs::directory_options::follow_directory_symlink;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(content, options)) {
    std::string place = entry.path().lexically_relative(content).generic_string();
    if (entry.is_regular_file() && !place.starts_with(BundleNames::Folder)) files.push_back(std::move(place));
  }
  std::ranges::sort(files);
  return files;
}

std::vector<Bundle> ReadBundles(const fs::path& table) {
  std::vector<Bundle> bundles;
  for (const Row& row : ReadTable(table)) {
    Bundle bundle{.entry = {.BundleName = row.Word(0) + ".bundle", .Group = row.Word(1)}};
    if (!bundle.entry.HasPlainName() || row.Word(1).empty())
      throw row.Expected("a bundle, its group and its files", row.Word(0));
    std::istringstream patterns(row.Word(2));
    for (std::string pattern; patterns >> pattern;) bundle.patterns.push_back(pattern);
    bundles.push_back(std::move(bundle));
  }
  return bundles;
}

// A bundle with pages of pictures brings its own list of what is on them.
std::string IndexOf(const Bundle& bundle, const std::string& whole) {
  std::string index;
  std::map<int, int> pages;  // by their old numbers
  std::istringstream lines(whole);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string kind, name;
    words >> kind >> name;
    if (kind == "page") {
      if (bundle.files.contains("pictures/" + name + ".page")) {
        pages.emplace(number, static_cast<int>(pages.size()));
        index += line + '\n';
      }
      ++number;
    } else if (int page; kind == "picture" && words >> page && pages.contains(page)) {
      std::string rest;
      std::getline(words, rest);
      index += fmt::format("picture {} {}{}\n", name, pages[page], rest);
    }
  }
  return index;
}

// The templates that a template uses, as places in the content.
std::vector<std::string> DependenciesOf(const std::string& xml,
                                        const std::map<std::string, std::string>& templates) {
  std::set<std::string> needed;
  pugi::xml_document document;
  document.load_buffer(xml.data(), xml.size());
  std::function<void(const pugi::xml_node&)> look = [&](const pugi::xml_node& node) {
    if (auto used = templates.find(fs::path(node.attribute("template").value()).stem().string());
        used != templates.end())
      needed.insert(used->second);
    for (auto& child : node.children()) look(child);
  };
  look(document);
  return {needed.begin(), needed.end()};
}

// The same files give the same bytes, whoever packs them and when.
std::string Zip(const std::map<std::string, std::string>& files) {
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* into = zip_source_buffer_create(nullptr, 0, 0, &error);
  zip_source_keep(into);
  zip_t* zip = zip_open_from_source(into, ZIP_TRUNCATE, &error);
  for (auto& [name, bytes] : files) {
    zip_source_t* source = zip_source_buffer(zip, bytes.data(), bytes.size(), 0);
    auto place = static_cast<zip_uint64_t>(zip_file_add(zip, name.c_str(), source, ZIP_FL_ENC_UTF_8));
    bool isPacked = name.ends_with(".page") || name.ends_with(".ogg") || name.ends_with(".png");
    zip_set_file_compression(zip, place, isPacked ? ZIP_CM_STORE : ZIP_CM_DEFLATE, isPacked ? 0 : 9);
    constexpr zip_uint16_t midnight = 0, firstDay = 0x21;  // of 1980
    zip_file_set_dostime(zip, place, midnight, firstDay, 0);
  }
  if (files.empty()) {  // the library writes none, but one is promised
    zip_discard(zip);
    zip_source_free(into);
    return std::string("PK\5\6") + std::string(18, '\0');
  }
  if (zip_close(zip) != 0) throw ContentError("{}", zip_strerror(zip));
  zip_source_open(into);
  zip_source_seek(into, 0, SEEK_END);
  std::string bytes(static_cast<size_t>(zip_source_tell(into)), '\0');
  zip_source_seek(into, 0, SEEK_SET);
  zip_source_read(into, bytes.data(), bytes.size());
  zip_source_close(into);
  zip_source_free(into);
  return bytes;
}

// Everything that was served so far.
std::vector<BundleManifestInfo> ServedBefore(const fs::path& root) {
  std::vector<BundleManifestInfo> all;
  std::error_code error;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root, error)) {
    ResourceToolsManifest manifest;
    if (entry.path().filename() == BundleNames::ManifestFile &&
        engine::FromText(ReadFile(entry.path()), manifest))
      all.insert(all.end(), manifest.Bundles.begin(), manifest.Bundles.end());
  }
  return all;
}

}  // namespace

void PackBundles::Run() const {
  std::vector<Bundle> bundles = ReadBundles(table);
  std::map<std::string, std::string> templates;  // by their short names
  for (const std::string& file : FilesIn(content)) {
    auto isIn = [&](const Bundle& bundle) {
      return std::ranges::any_of(bundle.patterns, [&](const std::string& pattern) {
        return ::fnmatch(pattern.c_str(), file.c_str(), 0) == 0;
      });
    };
    auto home = std::ranges::find_if(bundles, isIn);  // the first that wants it
    if (home == bundles.end() || file == pictureIndex) continue;
    home->files[file] = ReadFile(content / file);
    if (file.ends_with(".xml")) templates[fs::path(file).stem().string()] = file;
  }

  fs::path root = served / BundleNames::Platform;
  std::vector<BundleManifestInfo> before = ServedBefore(root);
  auto folderOf = [&](const BundleManifestInfo& bundle) {
    return root / bundle.VersionName / fmt::format("{}_{}", bundle.VersionName, bundle.VersionCode);
  };
  ResourceToolsManifest manifest{version, build, {}};
  for (Bundle& bundle : bundles) {
    bool hasPages =
        std::ranges::any_of(bundle.files, [](auto& file) { return file.first.ends_with(".page"); });
    if (hasPages) bundle.files[std::string(pictureIndex)] = IndexOf(bundle, ReadFile(content / pictureIndex));
    BundleManifestInfo& entry = bundle.entry;
    for (auto& [name, bytes] : bundle.files) {
      if (name == pictureIndex) continue;  // each has one, and it is no thing by itself
      bool isTemplate = name.ends_with(".xml");
      entry.IsScene = entry.IsScene || name.starts_with("scenes/");
      entry.Assets.push_back({name, fs::path(name).extension().string().substr(1),
                              isTemplate ? DependenciesOf(bytes, templates) : std::vector<std::string>()});
    }
    std::string packed = Zip(bundle.files);
    entry.Length = static_cast<int64_t>(packed.size());
    entry.Hash = HashOf(packed);
    entry.VersionName = version;
    entry.VersionCode = build;
    auto old = std::ranges::find_if(before, [&](const BundleManifestInfo& other) {
      return other.IsSameAs(entry) && fs::exists(folderOf(other) / other.BundleName);
    });
    if (old != before.end()) {
      entry.VersionName = old->VersionName;
      entry.VersionCode = old->VersionCode;
    } else {
      ReplaceFile(folderOf(entry) / entry.BundleName, packed);
    }
    manifest.Bundles.push_back(entry);
  }

  std::string list = WriteBundleRecord(manifest);
  std::string newest =
      WriteBundleRecord(game::AssetBundlesVersion{version, build, std::string(BundleNames::Platform)});
  fs::path installed = content / BundleNames::Folder / BundleNames::Platform;
  ReplaceFile(root / version / fmt::format("{}_{}", version, build) / BundleNames::ManifestFile, list);
  ReplaceFile(root / version / BundleNames::VersionFile, newest);  // last: a game may ask at any time
  ReplaceFile(installed / BundleNames::ManifestFile, list);
  ReplaceFile(installed / BundleNames::VersionFile, newest);
}

}  // namespace tools
