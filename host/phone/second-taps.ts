import { ignoreStrayTaps } from '@/shell/touch/effects/ignore-stray-taps';

/** A browser tells nobody outside of a frame of a tap in it, and its second half may come after the web view has closed. */
export function passTapsOn(frame: Window): void {
  const passOn = ({ detail, clientX, clientY }: MouseEvent) => {
    const view = frame.frameElement;
    if (!view) return;
    const { left, top } = view.getBoundingClientRect();
    view.dispatchEvent(new MouseEvent('click', { detail, clientX: left + clientX, clientY: top + clientY }));
  };
  frame.addEventListener('click', passOn, true);
}

/** The second tap of a slow finger must press nothing that the first has uncovered, neither of the app nor in a web view. */
export function ignoreSecondTaps(): void {
  ignoreStrayTaps();
  document.addEventListener('click', coverPlace, true);
}

/** A web view hears only its own taps. */
function coverPlace({ target, detail, clientX, clientY }: MouseEvent): void {
  // The keyboard clicks nowhere.
  if (detail === 0) return;
  for (const view of document.querySelectorAll('.web-view')) {
    if (view.firstElementChild === target) continue;
    const cover = document.createElement('i');
    const { left, top } = view.getBoundingClientRect();
    cover.className = 'tapped';
    cover.style.translate = `${clientX - left}px ${clientY - top}px`;
    view.append(cover);
    // Tests may stop the timers. A busy page hears late of a tap.
    void cover.animate([], 1000).finished.then(() => cover.remove());
  }
}
