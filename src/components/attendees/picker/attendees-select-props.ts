import type { RefObject } from 'react';
import type { EventFormMode, FormAttendee } from '@/components/form-model';
import type { EventFormErrors } from '@/components/form-services';
import type { AttendeeRole, LoadState } from '@/config';

export type AttendeesEntityType = 'event' | 'task' | 'calendar';

/** Collapsed; the whole list; the whole list with the focused input. */
export type AttendeesSelectState = 'initial' | 'selected' | 'inviteFocused';

export interface AttendeesSelectProps {
  entityType: AttendeesEntityType;
  mode?: EventFormMode;
  organizer: FormAttendee | null;
  selected: readonly FormAttendee[];
  /** Shown as they are: the caller leaves out those who are selected. */
  options: readonly FormAttendee[];
  /** Nobody could be asked for them. */
  hasSearchFailed: boolean;
  /** With the organizer, and with those who have not been loaded. */
  attendeesCount: number;
  /** When the caller has taken an address, only what could not be read of the text stays in it. */
  inputValue: string;
  userEmail: string;
  attendeesLoadingStatus?: LoadState;
  /** Chips of the collapsed list, the organizer's included. */
  chipsShowLimit?: number;
  overlayContainerRef?: RefObject<HTMLElement | null>;
  scrollableRef?: RefObject<HTMLElement | null>;
  /** For screen readers, where a page has several pickers. */
  label?: string;
  /** Offers the link that opens the input. */
  isEditable?: boolean;
  alwaysShowOrganizer?: boolean;
  allowToAdd?: boolean;
  allowToDelete?: boolean;
  showRequireButtonInMenu?: boolean;
  showRequireButtonInChip?: boolean;
  showOptionalBadgeInChip?: boolean;
  showVisibilityButton?: boolean;
  showFreeBusyVisibleState?: boolean;
  needToAutofocus?: boolean;
  allowToDeleteLastSelectedOnBackspace?: boolean;
  customScroll?: boolean;
  /** For a form without errors: adds one while the input holds somebody who cannot be invited. */
  setRefusedCount?: (update: (count: number) => number) => void;
  setErrors?: (update: (errors: EventFormErrors) => EventFormErrors) => void;
  onAttendeesOpen?: () => void;
  onAttendeesClose?: () => void;
  onInputValueChange: (text: string) => void;
  onDeleteAttendee: (attendee: FormAttendee) => void;
  onAutocompleteOptionSelect: (option: FormAttendee, unread: string) => void;
  onEmailSelect: (email: string, unread: string) => void;
  onEmailsBatchSelect: (emails: string[], unread: string) => void;
  onAutocompleteOpen?: () => void;
  onAutocompleteClose?: () => void;
  onFreeBusyVisibleClick?: (email: string) => void;
  /** Gives the new role. */
  onToggleAttendeeRequired?: (attendee: FormAttendee) => AttendeeRole;
  onLoadLastAttendees?: (isRetry?: true) => void;
}
