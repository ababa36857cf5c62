/*
 * Reads JSON text into Json values, writes them back and gives access to their contents. For
 * reading, the library's parser calls Builder at each piece of the text, and Builder puts the tree
 * together on a stack of open lists and objects. Writing walks the tree by recursion in Write. The
 * accessors don't fail on a value of another kind: they return the caller's fallback or a shared
 * empty value, so lookups can be chained unchecked. Set and Add instead turn the value into the
 * kind they need.
 */
#include "base/Json.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>
#include <numeric>
#include <span>
#include <tuple>

#include "base/Strings.h"

namespace engine {

namespace {

// Builds our values while the library reads the text.
class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  Json root;
  // Set by parse_error or by Open; Parse throws it as the message.
  std::string error;

  bool null() override { return Put(Json()); }
  bool boolean(bool value) override { return Put(value); }
  bool number_integer(number_integer_t value) override { return Put(static_cast<int64_t>(value)); }
  bool number_unsigned(number_unsigned_t value) override {
    // The parser reports numbers without a minus sign here. One above the int64 range, such as
    // 9223372036854775808, becomes a double and may lose its last digits.
    if (value > static_cast<uint64_t>(std::numeric_limits<int64_t>::max()))
      return Put(static_cast<double>(value));
    return Put(static_cast<int64_t>(value));
  }
  bool number_float(number_float_t value, const string_t&) override { return Put(value); }
  bool string(string_t& value) override { return Put(std::move(value)); }
  bool binary(binary_t&) override { return false; }
  bool start_object(size_t) override { return Open(true); }
  bool key(string_t& name) override {
    // The name arrives before its value, so a null holds the place until Put fills it.
    _open.back().members.emplace_back(std::move(name), Json());
    return true;
  }
  bool end_object() override {
    // Must come before the members are moved out; Close then drops the emptied level.
    KeepLast(_open.back().members);
    return Close(Json::Object(std::move(_open.back().members)));
  }
  bool start_array(size_t) override { return Open(false); }
  bool end_array() override { return Close(Json::Array(std::move(_open.back().items))); }
  bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& e) override {
    error = e.what();
    return false;
  }

 private:
  // A list or object whose end hasn't been read yet; isObject tells which of the two containers is
  // in use.
  struct Level {
    bool isObject;
    Json::Members members;
    Json::List items;
  };
  std::vector<Level> _open;

  // A finished value goes into the innermost open level, or becomes the root when none is open. In
  // {"a":[1]} the 1 goes to the list, the closed list becomes the value of a, and the closed
  // object the root.
  bool Put(Json value) {
    if (_open.empty()) {
      root = std::move(value);
    } else if (Level& top = _open.back(); top.isObject) {
      top.members.back().second = std::move(value);
    } else {
      top.items.push_back(std::move(value));
    }
    return true;
  }
  // Whoever reads or destroys a value goes down into it, and the way down must end.
  bool Open(bool isObject) {
    constexpr size_t deepest = 500;
    if (_open.size() >= deepest) {
      // The parser doesn't call parse_error when a handler returns false, so the message is set
      // here.
      error = fmt::format("more than {} lists and objects inside one another", deepest);
      return false;
    }
    _open.push_back({.isObject = isObject});
    return true;
  }
  bool Close(Json value) {
    _open.pop_back();
    return Put(std::move(value));
  }
  // A name that comes again keeps its first place and gets its last value.
  static void KeepLast(Json::Members& members) {
    if (members.size() < 2) return;
    std::vector<size_t> byName(members.size());
    std::iota(byName.begin(), byName.end(), 0);
    // Sorting places by name, then by position, brings equal names together with the earliest in
    // front, without comparing every pair. For a:1, b:2, a:3 the order is 0, 2, 1; place 0 gets
    // the 3, place 2 is dropped, and a:3, b:2 remain.
    std::ranges::sort(byName, {}, [&](size_t i) { return std::pair(std::string_view(members[i].first), i); });
    std::vector<bool> isAgain(members.size());
    size_t first = byName[0];
    for (size_t i : std::span(byName).subspan(1)) {
      isAgain[i] = members[i].first == members[first].first;
      if (isAgain[i]) {
        members[first].second = std::move(members[i].second);
      } else {
        first = i;
      }
    }
    size_t kept = 0;
    for (size_t i = 0; i < members.size(); ++i) {
      if (isAgain[i]) continue;
      // Closes the gaps in the original order; the test avoids moving a member onto itself.
      if (kept != i) members[kept] = std::move(members[i]);
      ++kept;
    }
    members.resize(kept);
  }
};

void WriteText(std::string& out, std::string_view text) {
  out += '"';
  for (char c : text) {
    switch (c) {
      case '"':
        out += "\\\"";
        break;
      case '\\':
        out += "\\\\";
        break;
      case '\n':
        out += "\\n";
        break;
      case '\r':
        out += "\\r";
        break;
      case '\t':
        out += "\\t";
        break;
      case '\b':
        out += "\\b";
        break;
      case '\f':
        out += "\\f";
        break;
      default:
        // Where char is signed, the bytes of UTF-8 letters are negative; without the cast they
        // would be escaped as control characters.
        if (static_cast<unsigned char>(c) < 0x20) {
          out += fmt::format("\\u{:04x}", static_cast<int>(c));
        } else {
          out += c;
        }
    }
  }
  out += '"';
}

void WriteNumber(std::string& out, double value) {
  // JSON has no way to write infinity or NaN.
  if (!std::isfinite(value)) {
    out += "null";
    return;
  }
  char digits[32];
  auto end = std::to_chars(digits, digits + sizeof digits, value).ptr;
  std::string_view text(digits, static_cast<size_t>(end - digits));
  out += text;
  // Keeps a double a double when it is read again: 3 is written as 3.0, while 1e+30 stays as it
  // is.
  if (text.find_first_of(".eE") == text.npos) out += ".0";
}

// An indent below 0 writes everything on one line.
void Write(std::string& out, const Json& json, int indent, int depth) {
  auto newLine = [&](int level) {
    if (indent < 0) return;
    out += '\n';
    out.append(static_cast<size_t>(indent * level), ' ');
  };
  if (json.IsObject()) {
    out += '{';
    bool first = true;
    for (auto& [name, value] : json.All()) {
      if (!std::exchange(first, false)) out += ',';
      newLine(depth + 1);
      WriteText(out, name);
      out += indent < 0 ? ":" : ": ";
      Write(out, value, indent, depth + 1);
    }
    // Nothing was written if `first` is still true, so an empty object stays {} even when
    // indented.
    if (!first) newLine(depth);
    out += '}';
  } else if (json.IsArray()) {
    out += '[';
    bool first = true;
    for (const Json& item : json.Items()) {
      if (!std::exchange(first, false)) out += ',';
      newLine(depth + 1);
      Write(out, item, indent, depth + 1);
    }
    if (!first) newLine(depth);
    out += ']';
  } else if (json.IsText()) {
    WriteText(out, json.AsText());
  } else if (json.IsBool()) {
    out += json.AsBool() ? "true" : "false";
  } else if (json.IsInt()) {
    out += fmt::format_int(json.AsInt()).str();
  } else if (json.IsDouble()) {
    WriteNumber(out, json.AsDouble());
  } else {
    out += "null";
  }
}

// The accessors hand out references to these when there is nothing to return, so they must outlive
// the calls and stay unchanged.
const Json nothing;
const std::string noText;
const Json::List noItems;
const Json::Members noMembers;

}  // namespace

// Goes through the shortest decimal text, so that 0.1f is kept as 0.1 and not as
// 0.10000000149011612.
Json::Json(float value) {
  char digits[32];
  auto end = std::to_chars(digits, digits + sizeof digits, value).ptr;
  double shortest = value;
  std::from_chars(digits, end, shortest);
  _value = shortest;
}

Json Json::Parse(std::string_view text) {
  Builder builder;
  if (!nlohmann::json::sax_parse(text.begin(), text.end(), &builder)) throw JsonError(builder.error);
  return std::move(builder.root);
}

bool Json::TryParse(std::string_view text, Json& into) {
  Builder builder;
  if (!nlohmann::json::sax_parse(text.begin(), text.end(), &builder)) return false;
  // Reached only after the whole text was read, so a failure leaves `into` alone.
  into = std::move(builder.root);
  return true;
}

std::string Json::Text() const {
  std::string out;
  Write(out, *this, -1, 0);
  return out;
}

std::string Json::Pretty(int indent) const {
  std::string out;
  Write(out, *this, indent, 0);
  return out;
}

// Text comes without quotes or escapes and null as noText; the rest is written as JSON.
std::string Json::Plain() const { return IsText() || IsNull() ? AsText() : Text(); }

bool Json::AsBool(bool otherwise) const {
  auto value = std::get_if<bool>(&_value);
  return value ? *value : otherwise;
}

int64_t Json::AsInt(int64_t otherwise) const {
  if (auto whole = std::get_if<int64_t>(&_value)) return *whole;
  // The limit lies just inside the int64 range, beyond which the cast is undefined. NaN fails the
  // comparison too and gives `otherwise`; -2.7 gives -2.
  if (auto real = std::get_if<double>(&_value); real && std::abs(*real) < 9.2e18)
    return static_cast<int64_t>(*real);
  return otherwise;
}

double Json::AsDouble(double otherwise) const {
  if (auto real = std::get_if<double>(&_value)) return *real;
  if (auto whole = std::get_if<int64_t>(&_value)) return static_cast<double>(*whole);
  return otherwise;
}

const std::string& Json::AsText() const {
  auto text = std::get_if<std::string>(&_value);
  return text ? *text : noText;
}

const Json::List& Json::Items() const {
  auto items = std::get_if<List>(&_value);
  return items ? *items : noItems;
}

const Json::Members& Json::All() const {
  auto members = std::get_if<Members>(&_value);
  return members ? *members : noMembers;
}

// Text, numbers, true, false and null count as 0.
size_t Json::Size() const { return IsObject() ? All().size() : Items().size(); }

const Json& Json::operator[](std::string_view name) const {
  const Json* found = Find(name);
  // A missing name gives a null value that can be asked again, so json["a"]["b"] works without a.
  return found ? *found : nothing;
}

const Json& Json::operator[](size_t place) const { return place < Items().size() ? Items()[place] : nothing; }

// Points into this value's own members; adding or removing members can make the pointer invalid.
const Json* Json::Find(std::string_view name) const {
  for (auto& member : All())
    if (member.first == name) return &member.second;
  return nullptr;
}

const Json* Json::FindAnyCase(std::string_view name) const {
  // The exact name goes first even if it stands later: with Id:1, id:2 a search for id gives 2.
  if (auto exact = Find(name)) return exact;
  for (auto& member : All())
    if (SameIgnoringCase(member.first, name)) return &member.second;
  return nullptr;
}

void Json::Set(std::string_view name, Json value) {
  // Whatever else the value held is lost here; Remove, by contrast, leaves other kinds untouched.
  if (!IsObject()) _value = Members();
  auto& members = std::get<Members>(_value);
  for (auto& member : members) {
    if (member.first == name) {
      member.second = std::move(value);
      return;
    }
  }
  members.emplace_back(name, std::move(value));
}

void Json::Remove(std::string_view name) {
  if (IsObject())
    std::erase_if(std::get<Members>(_value), [&](auto& member) { return member.first == name; });
}

void Json::Add(Json item) {
  // A null becomes a list with its first item, but an object or text is replaced too.
  if (!IsArray()) _value = List();
  std::get<List>(_value).push_back(std::move(item));
}

}  // namespace engine
