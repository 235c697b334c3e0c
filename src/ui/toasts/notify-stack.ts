import { NOTIFY_STACK_AUTO_HIDE_DELAY } from '@/config/constants';
import { isDocumentContext } from '@/foundation/page';
import { readCssVariableInt } from '@/ui/elements';
import {
  type CustomToastData,
  type ErrorToastData,
  type NotifyAction,
  notifyState,
  type SuccessToastData,
  selectWindowHeight,
  type Toast,
  type ToastContent,
} from '@/ui/state';

const MAX_SHOWN = 2;
/** In a lower one, two would cover the whole page. */
const LOW_WINDOW_PX = 500;
const DEFAULT_ANIMATION_MS = 500;
/** A toast settles a little after its animation, and leaves a little before the end of it. */
const ANIMATION_MARGIN_MS = 100;

let lastId = 0;
let animationMs: number | undefined;

function getAnimationMs(): number {
  animationMs ??= isDocumentContext()
    ? readCssVariableInt('--notify-stack-animation-duration', DEFAULT_ANIMATION_MS)
    : DEFAULT_ANIMATION_MS;
  return Number.isNaN(animationMs) ? DEFAULT_ANIMATION_MS : animationMs;
}

/** To be called when the toast has gone, by its id. */
const endings = new Map<number, () => void>();

function end(id: number): void {
  const tell = endings.get(id);
  endings.delete(id);
  tell?.();
}

const hidesItself = ({ data }: Toast) => data.autohide ?? true;

function appear(toast: Toast): void {
  notifyState.set(({ messages }) => ({ messages: [...messages, toast] }));
  setTimeout(
    () => notifyState.set(() => ({ processingAction: null })),
    getAnimationMs() + ANIMATION_MARGIN_MS,
  );
  // Counted from here, so that a toast which had to wait is shown as long as any other.
  const leaveLater = () => setTimeout(() => removeNotify(toast.id), NOTIFY_STACK_AUTO_HIDE_DELAY);
  if (hidesItself(toast)) leaveLater();
  // Whoever touches the screen has it before their eyes.
  else if (toast.data.goesWhenRead)
    document.addEventListener('pointerdown', leaveLater, { capture: true, once: true });
}

function disappear(id: number): void {
  setTimeout(() => {
    notifyState.set(({ messages }) => ({
      messages: messages.filter((toast) => toast.id !== id),
      processingAction: null,
    }));
    end(id);
  }, getAnimationMs() - ANIMATION_MARGIN_MS);
}

notifyState.subscribe(({ processingAction, actionQueue, messages }) => {
  if (processingAction) return;
  // Nothing waits for toasts that stay until somebody takes them away: it would never be told, or long after.
  // A web view that is not on the screen has no height.
  const maxShown = (selectWindowHeight() || Infinity) < LOW_WINDOW_PX ? 1 : MAX_SHOWN;
  const hasRoom = messages.length < maxShown || !messages.some(hidesItself);
  const next = actionQueue.find(({ type }) => type === 'remove' || hasRoom);
  if (!next) return;
  notifyState.set((state) => ({
    processingAction: next,
    actionQueue: state.actionQueue.filter(({ id }) => id !== next.id),
  }));
  if (next.type === 'add') appear(next.payload.data);
  else disappear(next.payload.id);
});

function show(content: ToastContent): number {
  lastId += 1;
  const action: NotifyAction = {
    id: `add_${lastId}`,
    type: 'add',
    payload: { data: { ...content, id: lastId } },
  };
  notifyState.set(({ actionQueue }) => ({ actionQueue: [...actionQueue, action] }));
  return action.payload.data.id;
}

/** Nothing for a toast that was never shown. */
function removeNotify(id: number | undefined): void {
  if (id === undefined) return;
  const isWaiting = notifyState.get().actionQueue.some((action) => action.id === `add_${id}`);
  notifyState.set(({ messages, actionQueue, processingAction }) => {
    if (!messages.some((toast) => toast.id === id)) {
      // If it still waits for its turn, it never appears.
      return { actionQueue: actionQueue.filter((action) => action.id !== `add_${id}`) };
    }
    const removal: NotifyAction = { id: `remove_${id}`, type: 'remove', payload: { id } };
    const isLeaving = [processingAction, ...actionQueue].some((action) => action?.id === removal.id);
    return !isLeaving && { actionQueue: [...actionQueue, removal] };
  });
  if (isWaiting) end(id);
}

/** Said once more, it takes the place of what said the same: the second would only stand in the way of other news. */
function showSuccess(data: SuccessToastData): number {
  const { messages, actionQueue } = notifyState.get();
  const waiting = actionQueue.flatMap((action) => (action.type === 'add' ? action.payload.data : []));
  for (const { type, data: earlier, id } of [...messages, ...waiting]) {
    // What can be done about each is its own.
    const isSame = type === 'success' && earlier.comment === data.comment && !earlier.additionalAction;
    if (isSame) removeNotify(id);
  }
  return show({ type: 'success', data });
}

/**
 * Toasts come and go one at a time, and two are on the screen (in a low window one), or more that stay. Showing one gives
 * its id at once.
 */
export const notifyStack = {
  showSuccess,
  showError: (data: ErrorToastData) => show({ type: 'error', data }),
  showCustom: (data: CustomToastData) => show({ type: 'custom', data }),
  removeNotify,
  /** Whoever took it away, or if its time was over. */
  whenGone: (id: number, callback: () => void) => void endings.set(id, callback),
};
