import type { ComponentType, ReactNode, Ref } from 'react';
import type { EventURI } from '@/client/graphql/documents';
import type { CalendarEvent, DisplayEvent } from '@/client/models';
import type {
  EventFormMode,
  EventFormState,
  FormLocation,
  InviteAttach,
  InviteMessage,
} from '@/components/form-model';
import type { Access, AttendeeStatus, EventFormSection } from '@/config';
import type { DeletionRoads } from './confirmations';

/** All callbacks stay the same between renders: a row that is memoised redraws for its own values only. */
export interface PlaceRowProps {
  value: string;
  geo: FormLocation['geo'];
  formMode: EventFormMode;
  isEditable: boolean;
  isPastEvent: boolean;
  isLocationVisible: boolean;
  isConfroomsVisible: boolean;
  onChange: (text: string) => void;
  onValidStateChange: (isValid: boolean) => void;
  onLocationFieldClick: () => void;
  onCommonFieldClick: () => void;
  onClickGeo: () => void;
  onRenderGeo: () => void;
}

export interface AttachesRowProps {
  attaches: EventFormState['attaches'];
  isEditable: boolean;
  /** A save is under way: from now on the server may hold an event that names the files. */
  isSaving: boolean;
  eventUri?: EventURI;
  downloadAllArchiveName: string;
  onChanged: (update: (attaches: EventFormState['attaches']) => EventFormState['attaches']) => void;
  enableSubmitButton: () => void;
  disableSubmitButton: () => void;
  setAttachesWarningShow: (hasAttaches: boolean) => void;
}

export interface InviteMessageRowProps {
  message: InviteMessage;
  onClick: () => void;
}

export interface InviteAttachesRowProps {
  inviteAttaches: readonly InviteAttach[];
  onAttachClick: (fileType: string) => void;
}

/** Rows that belong to the pages. The form decides where and when they show. */
export interface EventFormSlots {
  PlaceRow: ComponentType<PlaceRowProps>;
  InviteMessage: ComponentType<InviteMessageRowProps>;
  InviteAttachesList: ComponentType<InviteAttachesRowProps>;
  Attaches: ComponentType<AttachesRowProps>;
  AttachWarning: ComponentType<{ hasAttaches: boolean }>;
}

/** The two form states, the flags and their setters come from the enclosing `EventFormStateProvider`. */
export interface EventFormProps {
  ref?: Ref<HTMLFormElement>;
  mode: EventFormMode;
  testId?: string;
  className?: string;
  access: Access;
  status?: AttendeeStatus;
  isEditable: boolean;
  isConfroom: boolean;
  /** On which days it repeats is still to come. */
  isRuleLoading?: boolean;
  eventUri?: EventURI;
  /** With the next three, for the delete button of a task. */
  event?: DisplayEvent;
  onDeleteSuccess?: () => void;
  onDeleteError?: (error: unknown) => void;
  deletionRoads?: DeletionRoads;
  /**
   * Saves the context's current state. No second save starts until the page calls `setIsDisabled(false)`, which it
   * does whenever its save ends and the form stays open.
   */
  onSubmit: () => unknown;
  onClose?: () => void;
  /** Wins over `footer`. A task brings its own footer. */
  renderFooter?: (actions: { handleSubmit: () => void }) => ReactNode;
  footer?: ReactNode;
  slots: EventFormSlots;
  submitOnEnter?: boolean;
  isExistCross?: boolean;
  isClickedOutside?: boolean;
  isNeedConfirmPopupBeforeClose?: boolean;
  isExistFreeBusyButton?: boolean;
  isShowEmoji?: boolean;
  isCanShowShortForm?: boolean;
  alternativeTimeSuggests?: CalendarEvent['suggestsEventTime'];
  /** By default those of the context. */
  hiddenFields?: readonly EventFormSection[];
}
