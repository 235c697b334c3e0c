/*
 * Creates a note for an event, shares it and, where configured, stores it on an event that already
 * exists. `createNote` runs these steps in that order and remembers an unfinished note per open
 * event, so a retry continues with the same uid. The private steps turn exceptions into logged
 * error results, which lets the caller branch on `ok`. `openNoteByUid` is separate and opens a
 * note in another window.
 */
import { once } from 'es-toolkit';
import { getApolloClient } from '@/client/graphql';
import { type EventURI, UpdateEventNote } from '@/client/graphql/documents';
import type { OpenEvent } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import {
  EVENT_NOTE_FROM_TEMPLATE,
  EVENT_NOTE_TEMPLATE_UID,
  EVENT_NOTE_WITH_TITLE,
  NOTES_URL,
  SAVE_EVENT_NOTE_ON_CREATE,
} from '@/config/constants';
import { CoreError, type ErrorResult, errorResult, type OkResult, okResult } from '@/foundation/errors';
import { createUuid } from '@/foundation/ids';
import { formatMessage } from '@/foundation/messages';
import { AppLogger } from '@/telemetry/logger';
import { openWindow } from '@/ui/links';
import { messages } from './messages';
import { type NoteDocument, NotesApiClient } from './notes-api-client';
import type { EventNote } from './use-event-note-props';

type Outcome<Data> = OkResult<Data> | ErrorResult<CoreError>;

/**
 * Builds the content for a note made without a template: a title and an empty paragraph. The same
 * text goes into the preview, so the two agree from the start.
 */
function createDefaultDocument(): NoteDocument {
  const text = formatMessage(messages.defaultTitle);
  return {
    preview: { title: text },
    content: {
      type: 'noteDoc',
      content: [{ type: 'noteTitle', content: [{ type: 'text', text }] }, { type: 'paragraph' }],
    },
  };
}

export class EventNoteService {
  /**
   * One shared instance is needed for retries, since `unfinished` lives on it; a new instance
   * would not know about an earlier attempt.
   */
  static readonly get = once(() => new EventNoteService());
  private readonly logger = AppLogger.scope({ tracer: { issueKey: 'event-note' } });
  /** Not shared yet, and maybe not made. Another attempt goes on with it, and makes no second one. */
  private readonly unfinished = new WeakMap<OpenEvent, EventNote>();

  /** Never rejects. `eventURI` is that of a stored event. */
  async createNote(
    eventTitle: string,
    eventURI: EventURI | null,
    openEvent: OpenEvent,
  ): Promise<Outcome<EventNote>> {
    // With templates switched off this stays undefined, and `_createNote` falls back to the
    // default document.
    const template = EVENT_NOTE_FROM_TEMPLATE
      ? { title: eventTitle, templateUid: EVENT_NOTE_TEMPLATE_UID }
      : undefined;
    const begun = this.unfinished.get(openEvent);
    // The uid is chosen here, before any request, so it is known even if the answer to the
    // creation never arrives.
    const note = begun ?? { uid: createUuid() };
    this.unfinished.set(openEvent, note);

    // One that was made can be shared, also when the answer to its making was lost.
    const isReady = begun !== undefined && (await this._shareNote(begun)).ok;
    // On a first attempt `begun` is undefined, so the note is created and then shared. If that
    // sharing failed, the next attempt shares the same uid first and skips creation when this
    // works; otherwise it creates and shares again under that uid.
    if (!isReady) {
      const created = await this._createNote(note, template);
      if (!created.ok) return created;
      const shared = await this._shareNote(note);
      if (!shared.ok) return shared;
    }

    // Reached once sharing has succeeded. The early returns above leave the entry in place for the
    // next attempt, while from here on a new call starts a new note.
    this.unfinished.delete(openEvent);

    // People write in it at once, in another app, and the form may be gone when they return. Without an answer it is saved
    // with the event.
    if (SAVE_EVENT_NOTE_ON_CREATE && eventURI && (await this._saveNoteToEvent(eventURI, note)).ok) {
      // Whether other times of a series get it, too, a save of the form asks.
      if (eventURI.recurrenceID) openEvent.fill({ note });
      else openEvent.restate((state) => ({ ...state, note }));
    }
    // The result is a success even if storing the note on the event failed, because the note
    // exists and is shared by now.
    return okResult(note);
  }

  openNoteByUid(uid: string): OkResult<null> {
    // Whoever sent the invitation chose the uid.
    const address = `${NOTES_URL}/notes/${encodeURIComponent(uid)}?utm_source=calendar_event`;
    openWindow(`portal://Notes/open_notes_in_new_window?url=${address}`);
    return okResult(null);
  }

  /**
   * The template is used if both its title and its uid are non-empty, so an event without a title
   * gets the default document. `EVENT_NOTE_WITH_TITLE` decides whether the event's title is sent
   * along with the copy request.
   */
  private async _createNote(
    { uid }: EventNote,
    template?: { title: string; templateUid: string },
  ): Promise<Outcome<null>> {
    this.logger.info('[EventNoteService#_createNote] try to create note', template);
    const notes = NotesApiClient.get();
    try {
      if (template?.title && template.templateUid) {
        await notes.createNoteFromTemplate(
          uid,
          template.templateUid,
          EVENT_NOTE_WITH_TITLE ? template.title : undefined,
        );
      } else {
        await notes.createNote(uid, createDefaultDocument());
      }
      this.logger.info('[EventNoteService#_createNote] note create success', { uid });
      return okResult(null);
    } catch (error) {
      return this.fail('[EventNoteService#_createNote] failed to create note', error);
    }
  }

  private async _shareNote({ uid }: EventNote): Promise<Outcome<null>> {
    this.logger.info('[EventNoteService#_shareNote] try to share note');
    try {
      await NotesApiClient.get().updateNoteAccess(uid, 'share');
      this.logger.info('[EventNoteService#_shareNote] note share success');
      return okResult(null);
    } catch (error) {
      return this.fail('[EventNoteService#_shareNote] failed to share note', error);
    }
  }

  /**
   * For one occurrence of a series the range is `ONE`, so the request concerns that occurrence; an
   * event without `recurrenceID` sends null. With `errorPolicy: 'none'` Apollo rejects on GraphQL
   * errors, which brings them to the catch below.
   */
  private async _saveNoteToEvent(uri: EventURI, note: EventNote): Promise<Outcome<unknown>> {
    this.logger.info('[EventNoteService#_saveNoteToEvent] try to save note to event');
    try {
      const client = await getApolloClient();
      const { data } = await client.mutate({
        mutation: UpdateEventNote,
        variables: { event: { note }, uri, recurrenceRange: uri.recurrenceID ? RecurrenceRange.ONE : null },
        errorPolicy: 'none',
      });
      this.logger.info('[EventNoteService#_saveNoteToEvent] note saved to event success');
      return okResult(data?.updateEvent?.note);
    } catch (error) {
      return this.fail('[EventNoteService#_saveNoteToEvent] failed to save note to event', error);
    }
  }

  /**
   * Logs the failure and returns it as a value instead of throwing. The three steps above depend
   * on this to keep the promise that `createNote` does not reject because a request failed.
   */
  private fail(message: string, cause: unknown): ErrorResult<CoreError> {
    const error = CoreError.cast(cause, new CoreError(message, { cause }));
    this.logger.error(message, { error });
    return errorResult(error);
  }
}
