// Phones let no page be heard before it was touched, and take up to 0.2 s to open the way to their sound.
import {isPlayed} from './cover.js';

const way = () => Module.SDL2?.audioContext;
// Nothing is heard before the first touch, but it needn't wait for the way.
export const openSound = () => setTimeout(() => Module.SDL2 ??= {audioContext: new AudioContext()});

for (const kind of ['pointerup', 'touchend', 'keydown']) {
  addEventListener(kind, () => {
    if (!isPlayed()) return;
    Module._PageTouched();
    if (way() && way().state != 'running') way().resume();
  });
}
document.addEventListener('visibilitychange', () => {
  if (isPlayed()) document.hidden ? way()?.suspend() : way()?.resume();
});
