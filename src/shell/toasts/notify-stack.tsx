/*
 * Draws the toasts held in notifyState and animates them by the action in progress: an add slides
 * the whole list, a remove marks the one toast that leaves. It also publishes its own height as a
 * CSS variable on the body, so that styles elsewhere can make room for it.
 */
import { memo, useEffect, useRef } from 'react';
import { IS_TOUCH } from '@/config/constants';
import { useGlobalState } from '@/foundation/state/react';
import { classNames } from '@/kit';
import { notifyState } from '@/ui/state';
import { NOTIFY_STACK_CONTAINER_TEST_ID } from '@/ui/toasts';
import styles from './notify-stack.module.css';
import { ToastMessage } from './toast-message';

interface NotifyStackProps {
  position: 'leftBottom' | 'centerBottom';
}

/** The toasts, newest at the bottom. It is on the page while empty too, so that screen readers hear what arrives. */
export const NotifyStack = memo(function NotifyStack({ position }: NotifyStackProps) {
  const [{ messages, processingAction }] = useGlobalState(notifyState);
  // A toast being removed is still among the messages, and its id picks the one that gets the
  // leaving class.
  const leavingId = processingAction?.type === 'remove' ? processingAction.payload.id : undefined;
  const ref = useRef<HTMLDivElement>(null);
  // The outer element is drawn even without toasts, so one observer set up on mount lasts until
  // unmount. It reports once as it starts, then at each change of size.
  useEffect(() => {
    const stack = ref.current;
    if (!stack) return;
    const observer = new ResizeObserver(() =>
      document.body.style.setProperty('--notify-stack-height', `${stack.offsetHeight}px`),
    );
    observer.observe(stack);
    return () => observer.disconnect();
  }, []);
  return (
    <div
      ref={ref}
      id={NOTIFY_STACK_CONTAINER_TEST_ID}
      className={classNames(styles.stack, styles[position], IS_TOUCH && styles.touch)}
      aria-live="polite"
    >
      <div
        className={classNames(
          styles.toasts,
          processingAction?.type === 'add' && getSlideClass(processingAction.payload.data.id),
        )}
      >
        {messages.map((toast) => (
          <div
            key={toast.id}
            role={toast.type === 'error' ? 'alert' : 'status'}
            className={classNames(
              styles.toast,
              toast.type === 'success' && styles.good,
              toast.id === leavingId && styles.leaving,
            )}
          >
            <ToastMessage toast={toast} />
          </div>
        ))}
      </div>
    </div>
  );
});

/** Two toasts in a row must both slide, and an animation runs again only under another name. */
function getSlideClass(toastId: number): string | undefined {
  // Ids 4 and 5 give slidingAgain and sliding. Two ids of the same parity in a row would share a
  // name.
  return toastId % 2 ? styles.sliding : styles.slidingAgain;
}
