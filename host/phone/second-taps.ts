import { ignoreStrayTaps } from '@/shell/touch/effects/ignore-stray-taps';
import { getTopView, type PhoneStore } from './phone-state';

const COVERED_MS = 1000;
/** What shows even later has hardly been brought by the last tap. */
const SLOWEST_ANSWER_MS = 5000;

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
export function ignoreSecondTaps(store: PhoneStore): void {
  ignoreStrayTaps();
  let last: MouseEvent | undefined;
  document.addEventListener(
    'click',
    (tap) => {
      // The keyboard clicks nowhere.
      if (tap.detail === 0) return;
      last = tap;
      coverPlace(tap);
    },
    true,
  );

  const getShown = () => {
    const view = getTopView(store.get());
    return view && !view.isLoading ? view.id : undefined;
  };
  let shown = getShown();
  store.subscribe(() => {
    const before = shown;
    shown = getShown();
    // In a slow network a form closes long after the tap on its button, and another is long in coming.
    if (shown !== before && last && performance.now() - last.timeStamp < SLOWEST_ANSWER_MS) coverPlace(last);
  });
}

/** A web view hears only its own taps. */
function coverPlace({ target, clientX, clientY }: MouseEvent): void {
  for (const view of document.querySelectorAll('.web-view')) {
    if (view.firstElementChild === target) continue;
    const cover = document.createElement('i');
    const { left, top } = view.getBoundingClientRect();
    cover.className = 'tapped';
    cover.style.translate = `${clientX - left}px ${clientY - top}px`;
    view.append(cover);
    // Tests may stop the timers. A busy page hears late of a tap.
    void cover.animate([], COVERED_MS).finished.then(() => cover.remove());
  }
}
