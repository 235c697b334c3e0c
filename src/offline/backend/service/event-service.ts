/*
 * Changes the stored events of one login, on top of the questions it inherits. An edit first reads
 * the user and calendars it needs, then goes through `edit`, which opens one transaction, gathers
 * the changes in an `EventChanges` and stores them at the end. While `editTogether` runs an
 * operation, its edits share one `EventChanges`, and storing waits until the operation has ended
 * without errors. `writeEvents`, `writeEventsDumb` and `deleteEventsByOids` go to the store
 * directly instead. Whichever way a write takes, the search cache is emptied afterwards, so that
 * the next search reads the store again.
 */
import type { ExecutionResult } from 'graphql';
import { inTransaction } from '@/storage/db';
import { RecurrenceRange } from '../api/enums';
import type {
  AppendAttendeeInput,
  Attendee,
  AttendeeInput,
  DeleteAttendeeInput,
  EventInput,
  ReactEventWithStatusInput,
  ReInviteAttendeeInput,
  Reminder,
  UpdateEventRecurrenceInput,
} from '../api/schema.generated';
import type { ServerEvent } from '../api/server-event';
import type { CalendarRecord } from '../database/calendar-db';
import { changeWithCopy } from '../editing/change-with-copy';
import type { RangeRequest } from '../editing/choose-range';
import { createOrFindOverrideEvent } from '../editing/create-override';
import { deleteEvent } from '../editing/delete-event';
import { EventChanges } from '../editing/event-changes';
import { EventTransaction } from '../editing/event-transaction';
import { moveEventToCalendar } from '../editing/move-event';
import { patchAllChainOrSingleMatch } from '../editing/patch-chain-or-event';
import { splitSeries } from '../editing/split-series';
import { type ExtraPatches, type UpdateRequest, updateEvent } from '../editing/update-event';
import { updateEventRecurrence } from '../editing/update-recurrence';
import { RecurrenceIdRequiredError } from '../errors/recurrence-errors';
import { createEventRecords } from '../events/create-event-records';
import type { EventRecord } from '../events/event-record';
import type { EventUri } from '../events/event-uri';
import { readInZone } from '../events/read-in-zone';
import {
  type AttendeeRequest,
  appendAttendee,
  deleteAttendee,
  updateAttendees,
} from '../invitations/change-attendees';
import { reactEvent } from '../invitations/react-event';
import type { EventPatch } from '../patches/apply-patches';
import { reInviteAttendeePatch, updateAttendeePatch } from '../patches/attendee-patches';
import { callLinkPatch } from '../patches/call-link-patch';
import { changeOrganizerPatch } from '../patches/change-organizer-patch';
import { applyEventPatchAndValidate } from '../patches/validate-event';
import {
  toRecords,
  type WriteEventsOptions,
  type WriteEventsResult,
  writeEvents,
} from '../queries/write-events';
import { EventReader, type EventWithCalendar, withCalendar } from './event-reader';

interface EventChange<Input> {
  uri: EventUri;
  input: Input;
}

/** All that is stored of these events, in all calendars: nothing where there are no records. */
export interface EventCopies {
  uids: readonly string[];
  records: readonly EventRecord[];
}

/** The events of one login: questions, edits, and what the server sends. */
export class EventService extends EventReader {
  /** What the fields of the running operation have changed so far. */
  private operationChanges: EventChanges | null = null;
  /**
   * The tail of the queue of operations: a new one starts when this promise settles.
   */
  private lastOperation: Promise<unknown> = Promise.resolve();

  /**
   * Runs one edit: all of its changes are stored together or none is. The work may await nothing but the calls of
   * the transaction it gets, so read calendars and the user before.
   */
  async edit<T>(work: (events: EventTransaction) => T | Promise<T>): Promise<T> {
    // Both may read from storage, so they are awaited before the transaction opens; inside it they
    // would break the rule above.
    const [deps, moment] = [await this.deps(), await this.getMoment()];
    // Taken once, after the awaits. The same local value picks the changes to write into and later
    // decides who stores them, so the two choices agree even if the field is reset in between.
    const { operationChanges } = this;
    const changes = operationChanges ?? new EventChanges();
    try {
      return await inTransaction(this.eventStore, 'readwrite', async (transaction) => {
        const result = await work(new EventTransaction(this.eventStore, transaction, changes, deps, moment));
        // Inside an operation nothing is stored yet: the next field gets the same `EventChanges`,
        // and `editTogether` stores the sum. An edit on its own stores here, in the transaction it
        // has read in.
        if (!operationChanges) await changes.store(this.eventStore, transaction);
        return result;
      });
    } finally {
      // Also done when the work throws; an emptied cache costs one more query, a stale one would
      // give wrong answers.
      this.searchCache.clear();
    }
  }

  /**
   * Runs an operation of several fields, one after the other: what they change is stored together, or not at all when
   * one of them fails.
   */
  editTogether(run: () => Promise<ExecutionResult>): Promise<ExecutionResult> {
    // Has to run with no other operation under way, since it puts its changes into a field that
    // `edit` reads.
    const runAlone = async () => {
      const changes = new EventChanges();
      this.operationChanges = changes;
      try {
        const result = await run();
        // GraphQL reports a failed field in the result instead of throwing. Returning here drops
        // the `EventChanges` with all that the other fields did, and the caller still gets the
        // errors.
        if (result.errors?.length) return result;
        await inTransaction(this.eventStore, 'readwrite', (transaction) =>
          changes.store(this.eventStore, transaction),
        );
        return result;
      } finally {
        // Reset on failure too, or later edits would go on collecting into changes that nobody
        // stores.
        this.operationChanges = null;
        this.searchCache.clear();
      }
    };
    // Passed for both outcomes, so a rejected operation does not block the queue: if the first
    // rejects, the second still starts, and only after the first has settled. The rejection itself
    // reaches the caller through `done`.
    const done = this.lastOperation.then(runAlone, runAlone);
    this.lastOperation = done;
    return done;
  }

  /** Every record of an event, in all calendars. */
  findCopies(eventUID: string): Promise<EventRecord[]> {
    // A question, yet asked through `edit`, so that the lookup is given the changes of a running
    // operation and not the store alone.
    return this.edit((events) => events.findCopies(eventUID));
  }

  async createEvent({ eventInput }: { eventInput: EventInput }): Promise<EventWithCalendar> {
    const [user, defaultCalendar] = await Promise.all([
      this.userService.getUserUnsafe(),
      this.eventToCalendarService.getDefaultCalendarUnsafe(),
    ]);
    // A calendar named in the input has to pass the lookup for write access; without a name the
    // event goes to the default calendar. Either way it is settled before the edit begins.
    const target = eventInput.calendar
      ? await this.eventToCalendarService.getWriteAccessCalendarUnsafe(eventInput.calendar)
      : defaultCalendar;
    return this.edit(async (events) => {
      const { deps, moment } = events;
      const created = createEventRecords({ input: eventInput, target, defaultCalendar, user, moment });
      // The first record is the one looked up and answered; the others are stored beside it.
      const [first, ...copies] = created;
      // Made before, though it seemed to fail: the server has it, and a sync has brought it here.
      const existing = await events.getEvent(first.oid);
      if (existing) return withCalendar(existing, target);
      // Run over the first record and its copies before `events.add`, so if one of them throws,
      // none of the set is added.
      const finish = (record: EventRecord) =>
        applyEventPatchAndValidate(record, [callLinkPatch(deps)], events);
      const event = finish(first);
      events.add([event, ...copies.map(finish)]);
      return withCalendar(event, target);
    });
  }

  async createOrFindOverride({ uri }: { uri: EventUri }): Promise<EventWithCalendar> {
    // Without a start there is no single occurrence to override, so this fails before any calendar
    // is read.
    if (!uri.recurrenceID) throw new RecurrenceIdRequiredError('create override');
    return this.editInCalendar(uri.calendarUID, (events) =>
      changeWithCopy(events, uri, (target) => createOrFindOverrideEvent(events, target)),
    );
  }

  /** Ends the series before the uri's occurrence and begins a new one there. */
  splitFromFollowing({ uri, newUid }: { uri: EventUri; newUid: string }): Promise<EventWithCalendar> {
    return this.editInCalendar(uri.calendarUID, (events) =>
      changeWithCopy(events, uri, (target) => splitSeries(events, target, newUid)),
    );
  }

  updateEvent(request: UpdateRequest): Promise<EventWithCalendar> {
    // Differs from `updateEventInternal` in two ways: the calendar must allow writing, and the
    // answer carries its record.
    return this.editInCalendar(request.uri.calendarUID, (events) => updateEvent(events, request));
  }

  /** For changes that need no right to write: invitations and answers. */
  updateEventInternal(request: UpdateRequest, extras: ExtraPatches): Promise<EventRecord> {
    return this.edit((events) => updateEvent(events, request, extras));
  }

  updateEventRecurrence({ uri, input }: EventChange<UpdateEventRecurrenceInput>): Promise<EventWithCalendar> {
    return this.editInCalendar(uri.calendarUID, (events) => updateEventRecurrence(events, uri, input));
  }

  async updateReminders({ uri, input }: EventChange<{ reminders: Reminder[] }>): Promise<Reminder[]> {
    const { reminders } = await this.patchOwn(uri, { reminders: input.reminders });
    // Answers what the patched record holds, not the input; a record without reminders gives an
    // empty list.
    return reminders ?? [];
  }

  async updateColor({ uri, input }: EventChange<{ color: string }>): Promise<string> {
    return (await this.patchOwn(uri, { color: input.color })).color;
  }

  moveEventToCalendar({ uri, input }: EventChange<{ newCalendar: string }>): Promise<EventWithCalendar> {
    // The calendar looked up for writing is the new one, and it is also the one joined to the
    // answer, since the event is there afterwards.
    return this.editInCalendar(input.newCalendar, (events, calendar) =>
      moveEventToCalendar(events, uri, calendar),
    );
  }

  /** Answers what was removed, or the series that goes on without it. */
  deleteEvent(request: RangeRequest): Promise<EventWithCalendar> {
    return this.editInCalendar(request.uri.calendarUID, (events) => deleteEvent(events, request));
  }

  /**
   * Skips the calendar lookup that `deleteEvent` makes, and so answers the bare record.
   */
  deleteEventInternal(request: RangeRequest): Promise<EventRecord> {
    return this.edit((events) => deleteEvent(events, request));
  }

  complaintSpam({ input }: { input: { uid: string; calendar: string } }): Promise<EventWithCalendar> {
    const uri = { eventUID: input.uid, calendarUID: input.calendar };
    // The uri has no `recurrenceID` and the range is ALL, so a series goes as a whole and not by
    // one occurrence.
    return this.deleteEvent({ uri, recurrenceRange: RecurrenceRange.ALL });
  }

  async appendAttendee(request: AttendeeRequest<AppendAttendeeInput>): Promise<Attendee[]> {
    const { email } = await this.userService.getUserUnsafe();
    const isOneself = request.input.attendee.email === email;
    // The default calendar is needed only when users add themselves. It is read here because the
    // edit may not wait for it.
    const ownCalendar = isOneself ? await this.eventToCalendarService.getDefaultCalendarUnsafe() : undefined;
    const { attendees } = await this.edit((events) => appendAttendee(events, request, ownCalendar));
    return attendees;
  }

  async deleteAttendee(request: AttendeeRequest<DeleteAttendeeInput>): Promise<Attendee[]> {
    const user = await this.userService.getUserUnsafe();
    const { attendees } = await this.edit((events) => deleteAttendee(events, request, user));
    return attendees;
  }

  updateAttendee(request: AttendeeRequest<AttendeeInput>): Promise<Attendee[]> {
    return this.patchAttendees(request, updateAttendeePatch(request.input));
  }

  reInviteAttendee(request: AttendeeRequest<ReInviteAttendeeInput>): Promise<Attendee[]> {
    return this.patchAttendees(request, reInviteAttendeePatch(request.input));
  }

  async reactEvent({ input }: { input: ReactEventWithStatusInput }): Promise<EventWithCalendar> {
    const [user, calendar, defaultCalendar] = await Promise.all([
      this.userService.getUserUnsafe(),
      this.eventToCalendarService.getWriteAccessCalendarUnsafe(input.calendar),
      input.setDefaultReminders ? this.eventToCalendarService.getDefaultCalendarUnsafe() : undefined,
    ]);
    const event = await this.edit((events) => reactEvent(events, input, { user, defaultCalendar }));
    return withCalendar(event, calendar);
  }

  /** Answers the new organizer. */
  async changeOrganizer(choice: { uri: EventUri; newOrganizerEmail: string }): Promise<Attendee | undefined> {
    const { uri, newOrganizerEmail } = choice;
    const user = await this.userService.getUserUnsafe();
    const { attendees } = await this.updateEventInternal(
      { uri, recurrenceRange: RecurrenceRange.ALL, input: {} },
      { changeOrganizer: changeOrganizerPatch(newOrganizerEmail, user) },
    );
    // Undefined when the patched event has no attendee with that email.
    return attendees.find(({ email }) => email === newOrganizerEmail);
  }

  async writeEvents(options: WriteEventsOptions): Promise<WriteEventsResult> {
    // Handed over as a function, so that the user is read only if the writing asks for the zone.
    const getTimezone = async () => (await this.getMoment()).timezone;
    try {
      return await writeEvents(this.eventStore, options, { logger: this.logger, getTimezone });
    } finally {
      // Cleared on failure as well, because this class cannot tell how far the writing got.
      this.searchCache.clear();
    }
  }

  /** Whoever moves to another zone keeps every event at its moment, but has its rule in other words. */
  async followZone(former: string, timezone: string): Promise<void> {
    if (timezone === former) return;
    const events = await this.eventStore.find();
    // `readInZone` has to give back the same object for an event it leaves alone: the filter
    // compares by identity at the same position, and an equal copy would count as changed and be
    // written again.
    const read = events.map((event) => readInZone(event, former, timezone));
    const changed = read.filter((event, position) => event !== events[position]);
    // When no event has changed, no transaction is opened and the search cache stays.
    if (changed.length > 0) await this.edit((edit) => edit.put(changed));
  }

  /** Stores the events and removes none. */
  async writeEventsDumb({ events }: { events: readonly ServerEvent[] }): Promise<void> {
    // Bypasses `edit`, so the records are in the store at once and are not part of a running
    // operation.
    await this.eventStore.put(toRecords(events, this.logger));
    this.searchCache.clear();
  }

  /** Puts these records in the place of all that is stored of the events. */
  async writeCopies({ uids, records }: EventCopies): Promise<void> {
    await this.edit(async (events) => {
      // Removal comes first, or the new records would be found as copies and removed too. With
      // uids A and B but records for A alone, B ends with nothing stored, which is how an event
      // that did not exist is put back.
      for (const uid of uids) events.remove(await events.findCopies(uid));
      events.put(records);
    });
  }

  async deleteEventsByOids({ oids }: { oids: readonly string[] }): Promise<void> {
    await this.eventStore.purge({ keys: oids });
    this.searchCache.clear();
  }

  /** For what concerns the user alone. */
  private patchOwn(
    uri: EventUri,
    members: Pick<Partial<EventRecord>, 'color' | 'reminders'>,
  ): Promise<EventRecord> {
    return this.edit((events) => patchAllChainOrSingleMatch(events, uri, [members]));
  }

  /**
   * `updateAttendees` applies the patch; the callers differ only in the patch they build from
   * their input.
   */
  private async patchAttendees(request: AttendeeRequest<unknown>, patch: EventPatch): Promise<Attendee[]> {
    const { attendees } = await this.edit((events) => updateAttendees(events, request, patch));
    return attendees;
  }

  private async editInCalendar(
    uid: string,
    work: (events: EventTransaction, calendar: CalendarRecord) => Promise<EventRecord>,
  ): Promise<EventWithCalendar> {
    // Looked up before `edit`, so a refusal leaves no transaction open, and the work gets the
    // record without having to wait for it.
    const calendar = await this.eventToCalendarService.getWriteAccessCalendarUnsafe(uid);
    const event = await this.edit((events) => work(events, calendar));
    return withCalendar(event, calendar);
  }
}
