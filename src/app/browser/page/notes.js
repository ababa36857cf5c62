// What the page remembers for itself, beside the player's progress. A strict browser lets it remember nothing and
// answers with an error; the game opens there all the same.
export function note(name, value) {
  try {
    localStorage[name] = value;
  } catch {}
}
export function noted(name) {
  try {
    return localStorage[name];
  } catch {}
}
