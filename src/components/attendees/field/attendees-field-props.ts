/*
 * Describes what the event form hands to its attendees field: the form's state with its setter,
 * the access rights, and the refs and callbacks for scrolling and overlays.
 */
import type { RefObject } from 'react';
import type { EventFormMode, EventFormState, SetEventFormState } from '@/components/form-model';
import type { Access } from '@/config';
import type { AttendeesEntityType } from '../picker/attendees-select-props';

export interface AttendeesFieldProps {
  currentFormState: EventFormState;
  setCurrentFormState: SetEventFormState;
  mode: EventFormMode;
  access: Access;
  /** The form is that of a meeting room's entry. */
  isConfroom?: boolean;
  /**
   * Left out, it counts as "event" in the field.
   */
  entityType?: AttendeesEntityType;
  scrollableRef?: RefObject<HTMLElement | null>;
  overlayContainerRef?: RefObject<HTMLElement | null>;
  enableScroll?: () => void;
  enableScrollOverflowAuto?: () => void;
  disableScrollOverflowAuto?: () => void;
}
