/*
 * Turns events into protocol-buffer bytes and back. Encode and Decode walk a record's VisitFields
 * in the same way and count the members, so both sides agree on the numbers without a table;
 * overloads of Write and Read, chosen by the member's type, handle the value. Vendors and meta are
 * records inside records and lead back into Encode and Decode. Reading eats its way through a
 * string_view, and what fits no member of a record is kept in `unknown` and written again behind
 * the known ones.
 */
#include "adevents/records/GEvent.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <stdexcept>

namespace adevents {

void Extras::Set(std::string_view name, std::string value) {
  auto found = std::ranges::find(_entries, name, &Entry::first);
  if (found == _entries.end()) found = _entries.emplace(found, name, "");
  found->second = std::move(value);
}

std::string Extras::Get(std::string_view name) const {
  auto found = std::ranges::find(_entries, name, &Entry::first);
  return found == _entries.end() ? "" : found->second;
}

namespace {

static_assert(std::endian::native == std::endian::little, "fractions are written as they lie in memory");

enum WireType : uint8_t { Varint = 0, Eight = 1, Bytes = 2, Four = 5 };

// --- writing: a member that holds its default is left out ---

void WriteVarint(std::string& into, uint64_t value) {
  // Seven bits to a byte, the lowest first, with the top bit set while more follow: 300 becomes AC
  // 02.
  for (; value >= 0x80; value >>= 7) into += static_cast<char>(value | 0x80);
  into += static_cast<char>(value);
}
void WriteTag(std::string& into, int number, WireType type) {
  // Number 2 with Bytes gives 2 << 3 | 2 = 18, one byte; from number 16 on the tag takes two.
  WriteVarint(into, static_cast<uint64_t>(number) << 3 | type);
}
void WriteBytes(std::string& into, int number, std::string_view bytes) {
  WriteTag(into, number, Bytes);
  WriteVarint(into, bytes.size());
  into += bytes;
}

void Write(std::string& into, int number, const std::string& text) {
  if (!text.empty()) WriteBytes(into, number, text);
}
void Write(std::string& into, int number, const std::integral auto& value) {
  if (value == 0) return;
  WriteTag(into, number, Varint);
  WriteVarint(into, static_cast<uint64_t>(value));  // a negative one takes ten bytes
}
void Write(std::string& into, int number, const double& value) {
  // Compares the bits, so -0.0 isn't taken for the default and is written.
  if (std::bit_cast<uint64_t>(value) == 0) return;
  WriteTag(into, number, Eight);
  into.append(reinterpret_cast<const char*>(&value), sizeof value);
}
void Write(std::string& into, int number, const std::optional<uint32_t>& value) {
  // Just an absent value is left out; a 0 that was set is written, unlike in the overload for
  // plain numbers.
  if (!value) return;
  WriteTag(into, number, Varint);
  WriteVarint(into, *value);
}
void Write(std::string& into, int number, const Extras& extras) {
  for (auto& [name, value] : extras.All()) {
    std::string entry;
    // WriteBytes rather than Write, so an empty name or value is written too.
    WriteBytes(entry, 1, name);
    WriteBytes(entry, 2, value);
    WriteBytes(into, number, entry);
  }
}
void Write(std::string& into, int number, const std::vector<GVendor>& vendors);
void Write(std::string& into, int number, const std::optional<GEventMeta>& meta);

std::string Encode(const auto& record) {
  std::string bytes;
  int number = 0;
  // The number rises for members left out as well, so those behind them keep theirs.
  record.VisitFields([&](std::string_view, const auto& field) { Write(bytes, ++number, field); });
  return bytes + record.unknown;
}
void Write(std::string& into, int number, const std::vector<GVendor>& vendors) {
  for (const GVendor& vendor : vendors) WriteBytes(into, number, Encode(vendor));
}
void Write(std::string& into, int number, const std::optional<GEventMeta>& meta) {
  if (meta) WriteBytes(into, number, Encode(*meta));
}

// --- reading ---

[[noreturn]] void Fail() { throw std::runtime_error("the ad event is damaged"); }

std::string_view Take(std::string_view& bytes, uint64_t count) {
  if (count > bytes.size()) Fail();
  std::string_view taken = bytes.substr(0, count);
  bytes.remove_prefix(count);
  return taken;
}
uint64_t TakeVarint(std::string_view& bytes) {
  uint64_t value = 0;
  // Ten bytes at most, with shifts from 0 to 63; if the tenth still announces another, the bytes
  // are damaged.
  for (int shift = 0; shift < 64; shift += 7) {
    auto next = static_cast<unsigned char>(Take(bytes, 1)[0]);
    value |= static_cast<uint64_t>(next & 0x7f) << shift;
    if (next < 0x80) return value;
  }
  Fail();
}

struct Value {
  int number;
  WireType type;
  uint64_t varint = 0;
  std::string_view bytes = {};
};
Value TakeValue(std::string_view& bytes) {
  uint64_t tag = TakeVarint(bytes);
  Value value{static_cast<int>(tag >> 3), static_cast<WireType>(tag & 7)};
  if (value.number < 1) Fail();
  switch (value.type) {
    case Varint:
      value.varint = TakeVarint(bytes);
      break;
    case Eight:
      value.bytes = Take(bytes, 8);
      break;
    case Bytes:
      value.bytes = Take(bytes, TakeVarint(bytes));
      break;
    case Four:
      value.bytes = Take(bytes, 4);
      break;
    default:
      Fail();
  }
  return value;
}

// Each says whether the value is of the member's kind.
bool Read(const Value& value, std::string& into) {
  if (value.type == Bytes) into = value.bytes;
  return value.type == Bytes;
}
template <std::integral T>
bool Read(const Value& value, T& into) {
  // Cutting to the member's width brings back a negative: -1 as int32_t was written as 64 set bits
  // and is -1 again.
  if (value.type == Varint) into = static_cast<T>(value.varint);
  return value.type == Varint;
}
bool Read(const Value& value, double& into) {
  if (value.type == Eight) std::memcpy(&into, value.bytes.data(), sizeof into);
  return value.type == Eight;
}
bool Read(const Value& value, std::optional<uint32_t>& into) {
  return value.type == Varint && Read(value, into.emplace());
}
bool Read(const Value& value, Extras& into) {
  if (value.type != Bytes) return false;
  std::string entry[2];
  for (std::string_view rest = value.bytes; !rest.empty();) {
    Value part = TakeValue(rest);
    // TakeValue lets no number below 1 through, so the index is 0 or 1. Other parts of an entry
    // are dropped, and a missing one stays empty.
    if (part.number <= 2) Read(part, entry[part.number - 1]);
  }
  into.Set(entry[0], entry[1]);
  return true;
}
bool Read(const Value& value, std::vector<GVendor>& into);
bool Read(const Value& value, std::optional<GEventMeta>& into);

void Decode(std::string_view bytes, auto& record) {
  while (!bytes.empty()) {
    std::string_view before = bytes;
    Value value = TakeValue(bytes);
    int number = 0;
    bool isKnown = false;
    record.VisitFields([&](std::string_view, auto& field) {
      if (++number == value.number) isKnown = Read(value, field);
    });
    // The difference in length is what this value took, tag included. A known number with the
    // wrong wire type ends up here too.
    if (!isKnown) record.unknown += before.substr(0, before.size() - bytes.size());
  }
}
bool Read(const Value& value, std::vector<GVendor>& into) {
  if (value.type == Bytes) Decode(value.bytes, into.emplace_back());
  return value.type == Bytes;
}
bool Read(const Value& value, std::optional<GEventMeta>& into) {
  // A second meta is read into the first, so its members replace or extend what is there, while
  // each vendor above gets a record of its own.
  if (value.type == Bytes) Decode(value.bytes, into ? *into : into.emplace());
  return value.type == Bytes;
}

}  // namespace

std::string Serialize(const GEvent& event) { return Encode(event); }

GEvent Deserialize(std::string_view bytes) {
  GEvent event;
  Decode(bytes, event);
  return event;
}

}  // namespace adevents
