export { isInToast } from './is-in-toast';
export { NOTIFY_COMMON_TEXTS } from './messages';
export { notifyStack } from './notify-stack';
export { showSomethingWrong } from './show-something-wrong';
export {
  NOTIFY_ERROR_TEST_IDS,
  NOTIFY_STACK_CONTAINER_TEST_ID,
  NOTIFY_SUCCESS_TEST_IDS,
} from './toast-test-ids';
export { useToastsAbove } from './use-toasts-above';
export { withTitles } from './with-titles';
