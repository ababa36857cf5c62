#include "puppet/TextFit.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <set>
#include <sstream>
#include <utility>

#include "assets/Files.h"
#include "canvas/Label.h"
#include "canvas/Stage.h"
#include "scene/Template.h"
#include "scene/World.h"
#include "services/localization/LocalizationManager.h"

namespace game {

using namespace engine;

namespace {

constexpr float smallestLetters = 26;  // canvas units

struct Fault {
  std::string where, what;
  bool isUpon = false;  // one text lies on another
};

// What a text covers, in the space of the screen's or the template's root.
struct Seen {
  Label* label;
  Box box;
};

bool IsShownBelow(const Object* object, const Object* root) {
  for (; object && object != root; object = object->Parent())
    if (!object->IsShown() || object->alpha <= 0) return false;
  return true;
}

std::string NameOf(const Label& label, const Object* root) {
  std::string name = label.Owner().Name();
  for (const Object* above = label.Owner().Parent(); above && above != root; above = above->Parent())
    name = above->Name() + "/" + name;
  return name;
}

// Lists lay their lines out when they open; until then the lines lie upon each other.
bool AreStacked(const Object& one, const Object& other) {
  const Object *a = &one, *b = &other;
  for (const Object* above = a; above; above = above->Parent()) {
    const Object* child = b;
    while (child && child->Parent() != above->Parent()) child = child->Parent();
    if (!child) continue;
    a = above;
    b = child;
    break;
  }
  if (a == &one || b == &other) return false;
  auto middle = [](const Object& object) { return object.ToScreen() * object.Rect().Center(); };
  return std::abs(middle(*a).y - middle(*b).y) < 1 && a->Size().x > 0 && b->Size().x > 0;
}

Box Covered(Label& label) {
  Vec2 size = label.TextSize();
  Box room = label.Owner().Rect();
  Transform at = label.Owner().ToScreen();
  Vec2 low = room.min + (room.size - size) * 0.5f;
  const TextStyle& style = TextStyles::Find(label.style);
  Align across = label.across.value_or(style.across), up = label.up.value_or(style.up);
  if (across == Align::Start) low.x = room.min.x;
  if (across == Align::End) low.x = room.Max().x - size.x;
  if (up == Align::Start) low.y = room.Max().y - size.y;
  if (up == Align::End) low.y = room.min.y;
  Vec2 a = at * low, b = at * (low + size);
  return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::abs(a.x - b.x), std::abs(a.y - b.y)}};
}

void ReadLabel(Label& label, const Object& root, std::string_view where, std::vector<Fault>& faults) {
  std::string text = label.Reads();
  if (text.empty()) return;
  auto tell = [&](std::string_view fault) {
    faults.push_back(
        {fmt::format("{}: {}", where, NameOf(label, &root)), fmt::format("{} \"{}\"", fault, text)});
  };
  Vec2 size = label.TextSize(), room = label.Owner().Size();
  float wanted = label.fontSize > 0 ? label.fontSize : TextStyles::Find(label.style).size;
  float letters = label.LetterSize();
  if (letters < smallestLetters && letters < wanted * 0.99f) tell(fmt::format("letters of {:.0f}", letters));
  constexpr float spare = 1.02f;
  if (room.x > 0 && size.x > room.x * spare)
    tell(fmt::format("{:.0f} wider than its place", size.x - room.x));
  if (room.y > 0 && size.y > room.y * spare + wanted * 0.3f)
    tell(fmt::format("{:.0f} higher than its place", size.y - room.y));
}

void ReadBelow(const Object& root, std::string_view where, std::vector<Fault>& faults) {
  std::vector<Label*> labels;
  root.CollectBelow(labels);
  std::vector<Seen> seen;
  for (Label* label : labels) {
    ReadLabel(*label, root, where, faults);
    if (!label->Reads().empty() && IsShownBelow(&label->Owner(), &root))
      seen.push_back({label, Covered(*label)});
  }
  for (size_t i = 0; i < seen.size(); ++i)
    for (size_t k = i + 1; k < seen.size(); ++k) {
      const Box &a = seen[i].box, &b = seen[k].box;
      Vec2 shared = {std::min(a.Max().x, b.Max().x) - std::max(a.min.x, b.min.x),
                     std::min(a.Max().y, b.Max().y) - std::max(a.min.y, b.min.y)};
      if (shared.x <= a.size.y * 0.1f || shared.y <= std::min(a.size.y, b.size.y) * 0.35f) continue;
      if (AreStacked(seen[i].label->Owner(), seen[k].label->Owner())) continue;
      faults.push_back(
          {fmt::format("{}: {} and {}", where, NameOf(*seen[i].label, &root), NameOf(*seen[k].label, &root)),
           fmt::format("\"{}\" lies on \"{}\"", seen[i].label->Reads(), seen[k].label->Reads()), true});
    }
}

// A line of texts/places.tsv: a text that the game itself puts somewhere.
struct Place {
  std::string id, templateName, label;
  Words::Arguments numbers;
};

std::vector<Place> ReadPlaces() {
  std::vector<Place> places;
  std::istringstream file(Files::Read("texts/places", ".tsv").value_or(""));
  for (std::string line; std::getline(file, line);) {
    std::istringstream cells(line);
    Place place;
    std::string where, numbers;
    std::getline(cells, place.id, '\t');
    std::getline(cells, where, '\t');
    std::getline(cells, numbers, '\t');
    size_t end = where.find('/');
    if (end == where.npos) continue;
    place.templateName = where.substr(0, end);
    place.label = where.substr(end + 1);
    std::istringstream pairs(numbers);
    for (std::string pair; std::getline(pairs, pair, ';');)
      if (size_t is = pair.find('='); is != pair.npos)
        place.numbers.emplace_back(pair.substr(0, is), pair.substr(is + 1));
    places.push_back(std::move(place));
  }
  return places;
}

// "common/label": the label in the first thing of that name.
Object* FindPart(const Object& root, std::string_view path) {
  size_t slash = path.find('/');
  Object* first = root.FindBelow(path.substr(0, slash));
  return first && slash != path.npos ? first->FindBelow(path.substr(slash + 1)) : first;
}

std::vector<std::string> NamesOfTemplates() {
  std::vector<std::string> names;
  for (auto& file : std::filesystem::recursive_directory_iterator(
           Files::Folder() / "templates", std::filesystem::directory_options::follow_directory_symlink))
    if (file.path().extension() == ".xml" && file.path().stem() != "styles")
      names.push_back(file.path().stem());
  std::ranges::sort(names);
  return names;
}

// A template in all languages, with the texts that the game puts there.
void ReadTemplate(const Object& made, const std::string& name, const std::vector<Place>& places,
                  std::vector<std::string>& lines) {
  std::vector<std::pair<Label*, const Place*>> filled;
  for (const Place& place : places) {
    if (place.templateName != name) continue;
    Object* found = FindPart(made, place.label);
    if (Label* label = found ? found->Get<Label>() : nullptr) {
      filled.emplace_back(label, &place);
    } else {
      lines.push_back(fmt::format("places.tsv: {} has no label {}", name, place.label));
    }
  }
  for (auto [label, place] : filled) label->SayWords(place->id, place->numbers);  // so is each language read
  LocalizationManager& languages = LocalizationManager::Instance();
  std::set<std::string> neverTogether;
  for (int language = 0; language < LocalizationManager::LocaleCount(); ++language) {
    languages.SelectLocale(language);
    std::vector<Fault> faults;
    ReadBelow(made, name, faults);
    for (auto [label, place] : filled) {
      label->SayWords(place->id, place->numbers);
      ReadLabel(*label, made, name, faults);
    }
    for (const Fault& fault : faults) {
      if (language == 0 && fault.isUpon) neverTogether.insert(fault.where);
      if (neverTogether.contains(fault.where)) continue;
      std::string line = fmt::format("{}: {}: {}", languages.GetSelectedCode(), fault.where, fault.what);
      if (std::ranges::find(lines, line) == lines.end()) lines.push_back(std::move(line));
    }
  }
}

}  // namespace

std::vector<std::string> TextFit::ReadTemplates() {
  std::vector<Place> places = ReadPlaces();
  std::vector<std::string> lines;
  for (const std::string& name : NamesOfTemplates()) {
    const TemplateNode* node = Templates::Find(name);
    if (!node || node->element == "clips") continue;
    Object& stage = Object::Make("stage");
    stage.Hide();
    stage.place.size = {1080, 1920};
    if (const Object* made = Object::Make(node, &stage)) ReadTemplate(*made, name, places, lines);
    stage.Destroy();
  }
  LocalizationManager::Instance().SelectLocale(LocalizationManager::GetAvailableLocalesIndex());
  return lines;
}

std::vector<std::string> TextFit::ReadScreen() {
  std::vector<Fault> faults;
  for (auto& scene : World::Scenes())
    for (auto& root : scene->Roots())
      if (root->IsVisible()) ReadBelow(*root, root->Name(), faults);
  std::vector<std::string> lines;
  for (const Fault& fault : faults) lines.push_back(fault.where + ": " + fault.what);
  return lines;
}

}  // namespace game
