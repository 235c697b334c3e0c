import { useId, useLayoutEffect, useRef } from 'react';
import { AppButton } from '@/components/controls';
import { Footer, TitledRows } from '@/components/event-form';
import { useConfroomsFormError, useConfroomsPlanner, useEventFormState } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { AppTitle } from '@/ui/elements';
import { useBackToClose } from '@/ui/native';
import { ConfroomsFormError } from '../confrooms-form-error';
import { CONFROOMS_LINE_ID } from '../field/prompts';
import { messages } from '../messages';
import { ConfroomsPlannerContent } from './confrooms-planner-content';
import { describeTime } from './describe-time';
import styles from './planner-panel.module.css';

/** The focus goes into the panel while it is open, and back to where it was. */
function useBorrowedFocus(isOpen: boolean) {
  const panel = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    if (!isOpen) return;
    const opener = document.activeElement;
    panel.current?.focus();
    const giveBack = () => {
      // The prompt that opens it the first time has made way for the line of the rooms.
      const target = opener === document.body ? document.getElementById(CONFROOMS_LINE_ID) : opener;
      if (target instanceof HTMLElement) target.focus();
    };
    // The form is shown again only at the end of this update.
    return () => queueMicrotask(giveBack);
  }, [isOpen]);
  return panel;
}

/** The planner's menus and lists know the Escape key alone. False when none is open. */
function closeOpenMenu(panel: HTMLElement | null): boolean {
  if (!panel?.querySelector('[aria-expanded="true"]')) return false;
  const press = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true });
  return !(document.activeElement ?? document.body).dispatchEvent(press);
}

/** Lies over the form. Closed, it is only hidden: the form's row gets its rooms from here. */
export function ConfroomsPlannerPanel() {
  const { isConfroomsPlannerOpened: isOpen, closeConfroomsPlanner } = useConfroomsPlanner();
  const { currentFormState } = useEventFormState();
  const error = useConfroomsFormError()?.error;
  const panel = useBorrowedFocus(isOpen);
  const titleId = useId();
  useBackToClose(isOpen, () => closeOpenMenu(panel.current) || closeConfroomsPlanner());

  return (
    <section ref={panel} hidden={!isOpen} tabIndex={-1} aria-labelledby={titleId} className={styles.panel}>
      <TitledRows>
        <div className={styles.header}>
          <AppTitle id={titleId} level="2" Component="h2">
            {formatMessage(messages.plannerTitle)}
          </AppTitle>
          <div className={styles.time}>{describeTime(currentFormState)}</div>
        </div>
        <ConfroomsPlannerContent />
      </TitledRows>
      {isOpen && (
        <Footer flexDirection="column" notice={error && <ConfroomsFormError error={error} />}>
          <AppButton size="l" stretched onClick={closeConfroomsPlanner}>
            {formatMessage(messages.plannerDone)}
          </AppButton>
        </Footer>
      )}
    </section>
  );
}
