/*
 * Sends the note requests to the REST endpoint `notes`: creating, copying from a template and
 * changing access. The public methods describe their call and pass it to `post`, which sends it
 * and rejects if the answer carries no data.
 */
import { once } from 'es-toolkit';
import { type RestCall, RestMutationClient } from '@/client/rest';
import { CoreError } from '@/foundation/errors';
import { isObject } from '@/foundation/guards';

export interface NoteDocument {
  preview: { title: string };
  content: object;
}

/**
 * `uid` has to stay in this list, since `post` recognises an answer to a creation by it.
 */
const NOTE_FIELDS = 'uid access { public publicWrite mode isOwner }';

export class NotesApiClient {
  static readonly get = once(() => new NotesApiClient());

  createNote(
    uid: string,
    { preview, content }: NoteDocument,
    controller?: AbortController,
  ): Promise<unknown> {
    return this.post({
      mutationName: 'createNote',
      pathname: '/notes',
      input: { uid, preview, content },
      responseSchema: NOTE_FIELDS,
      controller,
    });
  }

  createNoteFromTemplate(
    uid: string,
    templateUid: string,
    title?: string,
    controller?: AbortController,
  ): Promise<unknown> {
    // An undefined title is left out of the input altogether, while an empty string would be sent.
    return this.post({
      mutationName: 'createNoteFromTemplate',
      pathname: `/notes/${templateUid}/copy`,
      input: title === undefined ? { uid } : { uid, title },
      responseSchema: NOTE_FIELDS,
      controller,
    });
  }

  updateNoteAccess(uid: string, mode: 'share' | 'unshare', controller?: AbortController): Promise<unknown> {
    // `share` sends `public: true` and `unshare` sends false; `publicWrite` is false in both
    // cases, so sharing does not ask for public editing.
    return this.post({
      mutationName: 'shareNote',
      pathname: `/notes/${uid}/access`,
      input: { public: mode === 'share', attachments_folder_rights: null, publicWrite: false },
      responseSchema: 'attachments_folder_rights mode public publicWrite',
      controller,
    });
  }

  /**
   * Adds the endpoint and the method, then requires a non-null `uid` or `mode` in the answer. A
   * new call must therefore request one of them in `responseSchema`: the access call has no `uid`
   * and passes by its `mode`.
   */
  private async post(call: Omit<RestCall, 'endpoint' | 'method'>): Promise<unknown> {
    const { data } = await RestMutationClient.get().mutate({ ...call, endpoint: 'notes', method: 'POST' });
    // The REST link takes "not found" for an answer whose fields are empty.
    if (!isObject(data) || (data.uid ?? data.mode ?? null) === null)
      throw new CoreError(`No answer to ${call.mutationName}`, { kind: 'NOTES/NO_ANSWER' });
    return data;
  }
}
