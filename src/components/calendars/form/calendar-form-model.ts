/*
 * Holds the values of the calendar form and tells whether they differ from what was last saved.
 * Initial values and later edits live in a model, from which pickFormState takes the form's
 * fields. Setters write one field at a time, and isChanged compares the result with the state
 * noted at mount or by noteSaved.
 */
import isEqual from 'fast-deep-equal';
import { useMemo, useState } from 'react';
import type { Reminder } from '@/components/form-model';
import { describeModel } from '@/foundation/models';
import { useModelFactory } from '@/foundation/state/react';
import type { AccessEntry } from './access/access-entries';
import { CALENDAR_COLORS } from './calendar-colors';

export const CALENDAR_TITLE_MAX_LENGTH = 255;
export const CALENDAR_DESCRIPTION_MAX_LENGTH = 1000;
export const CALENDAR_REST_SYMBOLS_FOR_COUNTER = 15;

export interface CalendarFormState {
  title: string;
  description: string;
  freebusyEnabled: boolean;
  color: string;
  reminders: readonly Reminder[];
  attendees: readonly AccessEntry[];
  /** The link that an imported calendar follows. */
  sync: { URL: string | null } | null;
  /** The owner's reminders are everybody's. */
  shareReminders: boolean;
  receiveSharedReminders: boolean;
}

/**
 * The type is complete, so a new field of the form needs a default here.
 */
export const DEFAULT_CALENDAR_FORM_STATE: CalendarFormState = {
  title: '',
  description: '',
  freebusyEnabled: true,
  color: CALENDAR_COLORS[0],
  reminders: [],
  attendees: [],
  sync: null,
  shareReminders: false,
  receiveSharedReminders: true,
};

const CalendarFormModel = /* @__PURE__ */ describeModel('CalendarFormModel', DEFAULT_CALENDAR_FORM_STATE);

/** The form's own fields alone: what a save compares. */
export function pickFormState(
  source: Omit<CalendarFormState, 'reminders'> & { reminders: readonly Reminder[] | null },
): CalendarFormState {
  // Fields are named one by one, so that extra ones on a loaded calendar cannot make two equal
  // forms look different. A new field must be added both here and below.
  const {
    title,
    description,
    freebusyEnabled,
    color,
    reminders,
    attendees,
    sync,
    shareReminders,
    receiveSharedReminders,
  } = source;
  // Null reminders become an empty list; otherwise a calendar that has none would differ from an
  // untouched form.
  return {
    title,
    description,
    freebusyEnabled,
    color,
    reminders: reminders ?? [],
    attendees,
    sync,
    shareReminders,
    receiveSharedReminders,
  };
}

/** The initial values are read once. */
export function useCalendarFormModel(initialValues: Partial<CalendarFormState>) {
  const [formState, update] = useModelFactory(CalendarFormModel, pickFormState, () => initialValues);
  // What would not be lost with the form.
  const [safeState, noteSaved] = useState(formState);

  // The setters stay the same functions between renders as long as update does, so they can be
  // passed down or listed as dependencies.
  const setters = useMemo(() => {
    // The field ties the value's type: createSetter('color') takes a string and returns an update
    // of color alone.
    const createSetter =
      <Field extends keyof CalendarFormState>(field: Field) =>
      (value: CalendarFormState[Field]) =>
        update(() => ({ [field]: value }));
    return {
      /** One tap may both invite whoever was just typed and remove somebody, before the form is drawn again. */
      changeAttendees: (change: (entries: readonly AccessEntry[]) => readonly AccessEntry[]) =>
        update(({ attendees }) => ({ attendees: change(attendees) })),
      setReminders: createSetter('reminders'),
      setTitle: createSetter('title'),
      setDescription: createSetter('description'),
      setFreebusyEnabled: createSetter('freebusyEnabled'),
      setColor: createSetter('color'),
      setShareReminders: createSetter('shareReminders'),
      setReceiveSharedReminders: createSetter('receiveSharedReminders'),
    };
  }, [update]);

  // The comparison is by content: a title changed from 'Work' to 'Home' gives true, and typing
  // 'Work' again gives false. After a save the caller passes noteSaved the state that was sent, so
  // edits made meanwhile still count as changes.
  return { formState, isChanged: !isEqual(formState, safeState), noteSaved, ...setters };
}

/**
 * Derived from the hook, so a setter added there appears here by itself.
 */
export type CalendarFormControls = ReturnType<typeof useCalendarFormModel>;
