/*
 * Mirrors the window's inner size and the document's visibility into a global state, with
 * selectors and hooks to read it. The first reading happens as the module loads; later ones come
 * from browser events through one debounced update that reads everything anew. Outside a document
 * nothing is followed, and the state stays at zero size and "visible".
 */
import { debounce } from 'es-toolkit';
import {
  INIT_RESIZE_WITH_INTERVAL,
  IS_TOUCH,
  WINDOW_SIZE_STATE_INIT_CHECK_INTERVAL,
} from '@/config/constants';
import { isDocumentContext } from '@/foundation/page';
import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';

const SETTLE_MS = 100;
const PHONE_MAX_WIDTH_PX = 480;

export interface WindowSize {
  width: number;
  height: number;
  documentVisibility: DocumentVisibilityState;
}

function readWindow(): WindowSize {
  if (!isDocumentContext()) return { width: 0, height: 0, documentVisibility: 'visible' };
  return {
    width: window.innerWidth || 0,
    height: window.innerHeight || 0,
    documentVisibility: document.visibilityState,
  };
}

export const windowSizeState = createGlobalState<WindowSize>('calendar/state/windowSize', readWindow());

function followWindow(): void {
  // The events share this one function, so a burst of them, such as a rotation with several
  // resizes, ends in a single write 100 ms after the last.
  const update = debounce(() => windowSizeState.set(readWindow), SETTLE_MS);
  const followSize = () => {
    window.addEventListener('resize', update);
    window.addEventListener('orientationchange', update);
  };
  // Visibility does not wait for the size: it is followed while the poll below still runs.
  document.addEventListener('visibilitychange', update);
  if (!INIT_RESIZE_WITH_INTERVAL) {
    followSize();
    return;
  }
  // A web view that is loaded ahead of time has no size yet, and may get one without any event.
  const poll = setInterval(() => {
    if (!window.innerHeight) return;
    clearInterval(poll);
    followSize();
    // The size may have come without an event, so the first reading has to be asked for by hand.
    update();
  }, WINDOW_SIZE_STATE_INIT_CHECK_INTERVAL);
}

if (isDocumentContext()) followWindow();

export const selectWindowSize = createGlobalStateSelector(
  windowSizeState,
  (state): WindowSize => ({ ...state }),
);
export const selectWindowHeight = createGlobalStateSelector(windowSizeState, (state) => state.height);
/**
 * The limit itself counts as a phone: on a touch device 480 px does, 481 does not, and a width
 * still at 0 does too.
 */
const selectIsTouchMobile = createGlobalStateSelector(
  windowSizeState,
  (state) => IS_TOUCH && state.width <= PHONE_MAX_WIDTH_PX,
);

export const useWindowSize = () => useGlobalStateSelector(selectWindowSize);
export const useIsTouchMobile = () => useGlobalStateSelector(selectIsTouchMobile);
