// A phone's connection may fall silent without an end. Who waits for something gives it up when nothing at all has come for
// half a minute. While the phone sleeps no time is counted.
export const longestSilence = 30;
const waiting = new Set();
let silence = 0;
setInterval(() => ++silence > longestSilence && waiting.forEach(giveUp => giveUp()), 1000);

export function heard() {
  silence = 0;
}
export function waitUnlessSilent(giveUp) {
  waiting.add(giveUp);
  heard();
  return () => waiting.delete(giveUp);  // to be called when it has come
}
