import { NOTIFY_STACK_CONTAINER_TEST_ID } from './toast-test-ids';

/** Toasts lie over the page, and a press on one is none on the page. */
export function isInToast(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest(`#${NOTIFY_STACK_CONTAINER_TEST_ID}`) !== null;
}
