import type { LazyComponent } from '@/shell/lazy';
import type { CalendarModalId, ModalId, ModalProps } from '@/ui/modals';

export type DialogId = ModalId | CalendarModalId;

/** What the stack adds to the props with which a dialog was opened: a way to close itself. */
interface StackGivenProps {
  DROPDOWN_SHARE: { onClose: () => void };
  SPEC_PROJECT_ZIRE: { onClickCancel: () => void };
}

type DialogProps<Id extends DialogId> = ModalProps<Id> &
  (Id extends keyof StackGivenProps ? StackGivenProps[Id] : unknown);

export type DialogRegistry = { [Id in DialogId]: LazyComponent<DialogProps<Id>> };
