import type { CalendarModalId, ModalId, ModalProps } from '@/client/modals';
import type { LazyComponent } from '@/shell/lazy';

export type DialogId = ModalId | CalendarModalId;

/** These two are given a way to close themselves, and nothing of what they were opened with. */
interface StackGivenProps {
  DROPDOWN_SHARE: { onClose: () => void };
  SPEC_PROJECT_ZIRE: { onClickCancel: () => void };
}

type DialogProps<Id extends DialogId> = Id extends keyof StackGivenProps
  ? StackGivenProps[Id]
  : ModalProps<Id>;

export type DialogRegistry = { [Id in DialogId]: LazyComponent<DialogProps<Id>> };
