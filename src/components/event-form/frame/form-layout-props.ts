import type { RefObject } from 'react';
import type { EventFormState, SetEventFormState } from '@/components/form-model';
import type { EventFormProps } from '../event-form-props';
import type { ReportValidity } from './use-validity-report';

/** What the frame hands to the layout of an event or of a task. Its callbacks stay the same between renders. */
export interface FormLayoutProps extends Omit<EventFormProps, 'ref' | 'onSubmit'> {
  formRef: RefObject<HTMLFormElement | null>;
  /** What the fields show and change; the other readers of the event follow after a pause. */
  localCurrentFormState: EventFormState;
  setLocalCurrentFormStateWithDebounce: SetEventFormState;
  handleSubmit: () => void;
  onTitleEnter: () => void;
  handleEventTitleChange: (title: string) => void;
  onSymbolCounterValidStateChange: ReportValidity;
  /** Absent when the form has no cross. */
  onCloseForm?: () => void;
}
