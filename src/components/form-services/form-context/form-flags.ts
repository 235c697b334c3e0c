import type { Dispatch, SetStateAction } from 'react';
import type { EventCreateSource, EventFormMode } from '@/components/form-model';
import { type EventFormError, type EventFormFocusField, type EventFormSection, LoadState } from '@/config';
import { capitalize } from '@/foundation/text';
import type { EventFormMetrics } from './form-metrics';

export const GridClickPermission = { ALLOW: 0, FORBID: 1 } as const;
export type GridClickPermission = (typeof GridClickPermission)[keyof typeof GridClickPermission];

/** A tap on the grid while a form is open waits for the form's answer. */
interface ClickOnGrid {
  on: boolean;
  payload?: unknown;
  allowStatus?: GridClickPermission;
}

export type EventFormErrors = Readonly<Partial<Record<EventFormError, boolean>>>;

/** Why a valid form cannot be saved now. Each has its own flag, so that the end of one does not lift another. */
export type SubmitBlock =
  'saving' | 'answer' | 'confirmation' | 'upload' | 'call' | 'note' | 'copy' | 'intranet';

/** What a form is, beside the event in it. */
export interface FormFlags {
  mode: EventFormMode | null;
  submitBlocks: Readonly<Partial<Record<SubmitBlock, boolean>>>;
  /** Asks the form to save as soon as it is valid. */
  forceSubmit: boolean;
  source: EventCreateSource | null;
  errors: EventFormErrors;
  isShowErrors: boolean;
  remindersLoaded: boolean;
  autoFocusField: EventFormFocusField | null;
  isShowFreeBusyButton: boolean;
  isExceededAttendeesLimit: boolean;
  attendeesLoadingStatus: LoadState;
  metrics: EventFormMetrics | null;
  clickOnGrid: ClickOnGrid;
  hiddenFields: readonly EventFormSection[];
  /** Of the draft that the form has begun with. One that is read too late is not its own. */
  draftUid: string | undefined;
  isFullFormEnabled: boolean;
  newEventCreatedByButtonRect: DOMRect | null;
}

export const INITIAL_FORM_FLAGS: FormFlags = {
  mode: null,
  submitBlocks: {},
  forceSubmit: false,
  source: null,
  errors: {},
  isShowErrors: false,
  remindersLoaded: false,
  autoFocusField: null,
  isShowFreeBusyButton: true,
  isExceededAttendeesLimit: false,
  attendeesLoadingStatus: LoadState.INITIAL,
  metrics: null,
  clickOnGrid: { on: false },
  hiddenFields: [],
  draftUid: undefined,
  isFullFormEnabled: false,
  newEventCreatedByButtonRect: null,
};

export type FormFlagSetters = {
  [Name in keyof FormFlags as `set${Capitalize<Name>}`]: Dispatch<SetStateAction<FormFlags[Name]>>;
};

/** A setter for each flag. They stay the same for the life of the form. */
export function createFlagSetters(setFlags: Dispatch<SetStateAction<FormFlags>>): FormFlagSetters {
  const setters = Object.keys(INITIAL_FORM_FLAGS).map((name) => {
    const key = name as keyof FormFlags;
    const set = (update: unknown) =>
      setFlags((flags) => {
        const value = typeof update === 'function' ? update(flags[key]) : update;
        return Object.is(value, flags[key]) ? flags : { ...flags, [key]: value };
      });
    return [`set${capitalize(name)}`, set];
  });
  return Object.fromEntries(setters);
}
