// The cover lies over the game until its first picture is there, and again when a phone takes away what the game can't do
// without: then it says what, in the words of content/texts.
export const cover = document.getElementById('cover');
const texts = TEXTS;
export const ended = new Promise(() => {});  // a page that was left runs on for a moment: it waits for this

export const isPlayed = () => cover.hidden;
export function showGame() {
  cover.hidden = true;
  if (cover.className) stop();  // something came between while it started
}
export function stop() {
  if (isPlayed()) Module._PageEnds();
  cover.hidden = false;
}
export function say(why, ...words) {
  stop();
  cover.className = why;
  write(cover, ...words);
}
export function write(place, ...words) {
  const asked = navigator.language.replace(/^(no|nn)\b/, 'nb'), first = code => code.split('-')[0];
  const language = /^zh-(TW|HK|MO|Hant)/.test(asked) ? 'zh-TW' : Object.keys(texts).find(code => first(code) == first(asked)) ?? 'en';
  place.lang = language;  // Chinese and Japanese write the same signs in their own ways
  place.querySelector('p').replaceChildren(
    ...words.map(word => Object.assign(document.createElement('span'), {textContent: texts[language][word]})));
}
