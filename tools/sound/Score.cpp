#include "sound/Score.h"

#include <map>
#include <sstream>

#include "Rows.h"
#include "sound/Dice.h"

namespace tools {

namespace {

// How hard the steps of a line are played, again and again from its beginning.
struct Accents {
  double step = 0;  // beats; 0: the line's own steps
  std::vector<double> weights{1, 0.8};

  double At(double beats, double length) const {
    double steps = beats / (step > 0 ? step : length);
    return weights[static_cast<size_t>(steps + 0.001) % weights.size()];
  }
};

// "F#3" as semitones.
double ToPitch(const Row& row, const std::string& name) {
  static const std::string kLetters = "C D EF G A B";
  size_t letter = name.empty() || name[0] == ' ' ? std::string::npos : kLetters.find(name[0]);
  if (letter == std::string::npos) throw row.Expected("a note like C4, F#3 or Bb5", name);
  size_t next = 1;
  double pitch = static_cast<double>(letter);
  if (name[next] == '#')
    ++pitch, ++next;
  else if (name[next] == 'b')
    --pitch, ++next;
  return pitch + 12 * (ToNumber(row, name.substr(next), "a note like C4, F#3 or Bb5") + 1);
}

std::vector<std::string> Cut(const std::string& text, char at) {
  std::vector<std::string> parts;
  std::istringstream in(text);
  for (std::string part; std::getline(in, part, at);) parts.push_back(part);
  return parts;
}

class Reader {
 public:
  explicit Reader(const Instruments& instruments) : _instruments(instruments) {}

  Score Read(const std::filesystem::path& file) {
    for (const Row& row : ReadScript(file)) ReadLine(row);
    if (_part) throw ContentError("{}: expected end after the last part", file.string());
    if (_score.length <= 0) throw ContentError("{}: expected length BEATS", file.string());
    return std::move(_score);
  }

 private:
  void ReadLine(const Row& row) {
    const std::string& word = row.Word(0);
    if (word == "part") {
      _part = &_parts[row.Word(1)];
    } else if (word == "end") {
      _part = nullptr;
    } else if (word == "play") {
      Play(row);
    } else if (word == "tempo") {
      _score.tempo = Positive(row, "beats a minute");
    } else if (word == "length") {
      _score.length = Positive(row, "beats");
    } else if (word == "loop") {
      _score.isLoop = true;
    } else if (word == "peak") {
      _score.peak = row.Number(1, "decibels");
      _score.drive = row.Number(2, "a drive", 0);
    } else if (word == "loudness") {
      _score.loudness = row.Number(1, "LUFS");
      if (_score.loudness >= 0) throw row.Expected("LUFS below 0", row.Word(1));
    } else if (word == "accents") {
      ReadAccents(row);
    } else if (word == "scatter") {
      Scatter(row);
    } else if (word == "room") {
      _score.room = row.Number(1, "a factor");
    } else {
      ReadNotes(row);
    }
  }

  static double Positive(const Row& row, std::string_view what) {
    double number = row.Number(1, what);
    if (number <= 0) throw row.Expected(what, row.Word(1));
    return number;
  }

  // accents BEATS WEIGHT...
  void ReadAccents(const Row& row) {
    _accents = {Positive(row, "beats"), {}};
    for (size_t i = 2; i == 2 || i < row.words.size(); ++i)
      _accents.weights.push_back(row.Number(i, "a weight"));
  }

  const Instrument& InstrumentIn(const Row& row, size_t column) const {
    auto instrument = _instruments.all.find(row.Word(column));
    if (instrument == _instruments.all.end()) throw row.Expected("an instrument", row.Word(column));
    return instrument->second;
  }

  // scatter START SPAN COUNT LENGTH PITCH,PITCH,... VELOCITY PAN INSTRUMENT
  void Scatter(const Row& row) {
    double start = row.Number(1, "a start in beats"), span = row.Number(2, "a span in beats");
    double count = row.Number(3, "a number of notes"), length = row.Number(4, "a length in beats");
    std::vector<std::string> pitches = Cut(row.Word(5), ',');
    if (pitches.empty()) throw row.Expected("notes", row.Word(5));
    double velocity = row.Number(6, "a velocity"), widest = row.Number(7, "a pan");
    const Instrument& instrument = InstrumentIn(row, 8);
    for (int i = 0; i < count; ++i) {
      double at = start + span * (i + _dice.Next()) / count;
      auto pitch = static_cast<size_t>(_dice.Next() * static_cast<double>(pitches.size()));
      double loud = velocity * (0.35 + 0.65 * _dice.Next());
      Notes().push_back(
          {at, length, ToPitch(row, pitches[pitch]), loud, widest * (2 * _dice.Next() - 1), &instrument});
    }
  }

  std::vector<Note>& Notes() { return _part ? *_part : _score.notes; }

  // START LENGTH PITCH VELOCITY PAN INSTRUMENT
  void ReadNotes(const Row& row) {
    double start = row.Number(0, "a start in beats"), length = row.Number(1, "a length in beats");
    double velocity = row.Number(3, "a velocity"), pan = row.Number(4, "a pan");
    const Instrument& instrument = InstrumentIn(row, 5);

    int step = 0;
    for (const std::string& item : Cut(row.Word(2), ',')) {
      size_t colon = item.find(':');
      int steps = colon == std::string::npos
                      ? 1
                      : static_cast<int>(ToNumber(row, item.substr(colon + 1), "a number of steps"));
      std::string chord = item.substr(0, colon);
      for (const std::string& name : Cut(chord == "." ? "" : chord, '+')) {
        Notes().push_back({start + step * length, steps * length, ToPitch(row, name),
                           velocity * _accents.At(step * length, length), pan, &instrument});
      }
      step += steps;
    }
  }

  // play PART START SEMITONES VELOCITY TIMES EVERY
  void Play(const Row& row) {
    auto part = _parts.find(row.Word(1));
    if (part == _parts.end() || &part->second == _part)
      throw row.Expected("a part written above", row.Word(1));
    double start = row.Number(2, "a start in beats", 0), semitones = row.Number(3, "semitones", 0);
    double velocity = row.Number(4, "a velocity", 1);
    double times = row.Number(5, "a number of times", 1), every = row.Number(6, "beats", 0);
    for (int round = 0; round < times; ++round) {
      for (Note note : part->second) {
        note.start += start + round * every;
        note.pitch += semitones;
        note.velocity *= velocity;
        Notes().push_back(note);
      }
    }
  }

  const Instruments& _instruments;
  Score _score;
  std::map<std::string, std::vector<Note>> _parts;
  Accents _accents;
  Dice _dice;
  std::vector<Note>* _part = nullptr;  // the part that is being written, if any
};

}  // namespace

Score Score::Read(const std::filesystem::path& file, const Instruments& instruments) {
  return Reader(instruments).Read(file);
}

}  // namespace tools
