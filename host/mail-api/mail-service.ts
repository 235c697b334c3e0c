/*
 * Plays the part of the mail server for the calendar: hints that the user has seen, a check of
 * addresses, links to attachments and a few calls that need just an answer. Most routes go through
 * `serveMailApi`, which checks the token and parses the fields before the handler runs. The hints
 * live in memory by session, are created at first use and vanish when the session is reset. The
 * attachment call returns a link that the download route at the end resolves by file name.
 */
import type { HostService, HostSession } from '../server/host-context';
import { letterFiles } from './letter-files';
import { serveMailApi } from './serve-mail-api';

const base = '/host/api/api/v1';
const secondsInDay = 24 * 60 * 60;

/** What the mail server remembers of a hint or an offer for one user. */
interface Helper {
  index: string;
  state: boolean;
  /** Seconds. */
  time: number;
  count: { show: number; close: number };
}

/**
 * These are flags, not values to store: a true `time` means "now", and true counts mean "one
 * more".
 */
interface HelperUpdate {
  state?: boolean;
  time?: boolean;
  count?: { show?: boolean; close?: boolean };
}

/** The calls of the mail API that the calendar makes. */
export const mailService: HostService = {
  name: 'mail API',
  register(app, context) {
    const helpersOf = new Map<string, Helper[]>();
    context.onReset((session) => {
      helpersOf.delete(session.id);
    });
    // The list is stored as soon as it is made, because the update handler changes it in place. An
    // empty list counts as present, so the two starting hints do not return after both are
    // removed; they come back after a reset.
    const getHelpers = ({ id }: HostSession): Helper[] => {
      const helpers = helpersOf.get(id) ?? [createHelper('459', true), createHelper('466', true)];
      helpersOf.set(id, helpers);
      return helpers;
    };

    serveMailApi(app, context, `${base}/helpers`, ({ session }) => ({ body: getHelpers(session) }));
    serveMailApi(app, context, `${base}/helpers/update`, ({ fields, session }) => {
      const helpers = getHelpers(session);
      // Field values are parsed as JSON on the way in, so an index sent as `466` arrives as a
      // number and has to be text again to match.
      const index = String(fields.index);
      let helper = helpers.find((known) => known.index === index);
      if (!helper) {
        // An index not met before starts with a false state, unlike the two initial ones, and is
        // then updated like a known one.
        helper = createHelper(index, false);
        helpers.push(helper);
      }
      updateHelper(helper, (fields.update ?? {}) as HelperUpdate);
      return { body: helper };
    });
    serveMailApi(app, context, `${base}/helpers/remove`, ({ fields, session }) => {
      const removed = toList(fields.indexes);
      // `filter` makes a new list, so it has to be put back into the map for the removal to last.
      helpersOf.set(
        session.id,
        getHelpers(session).filter(({ index }) => !removed.includes(index)),
      );
      return { body: {} };
    });

    // Addresses on the host's own domain count as existing; the others are returned as unknown.
    serveMailApi(app, context, `${base}/users/not_exists`, ({ fields }) => ({
      body: { emails: toList(fields.emails).filter((email) => !email.endsWith('@korvalo.example')) },
    }));
    serveMailApi(app, context, `${base}/messages/attaches/get`, ({ fields, origin }) => {
      const id = String(fields.id);
      // An id that belongs to no sample file is used as the name itself, and the download route
      // then answers such a link with not found.
      const name = letterFiles.find(({ path }) => path === id)?.name ?? id;
      return { body: `${origin}/host/letter-files/${encodeURIComponent(name)}` };
    });
    serveMailApi(app, context, `${base}/account/protocols/previous`, () => ({
      body: { time: Math.floor(Date.now() / 1000) - secondsInDay },
    }));
    serveMailApi(app, context, `${base}/gamification/promo/set`, () => ({ body: {} }));
    serveMailApi(app, context, `${base}/user/edit/themes`, () => ({ body: {} }));

    // The file is drawn anew on each request. Its name is not plain ASCII, so the header uses the
    // percent-encoded `filename*` form.
    app.get('/host/letter-files/:name', (request) => {
      const file = letterFiles.find(({ name }) => name === request.req.param('name'));
      if (!file) return request.notFound();
      return request.body(new Uint8Array(file.draw()), 200, {
        'content-type': file.type,
        'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(file.name)}`,
      });
    });
  },
};

function createHelper(index: string, state: boolean): Helper {
  return { index, state, time: 0, count: { show: 0, close: 0 } };
}

function updateHelper(helper: Helper, { state, time, count }: HelperUpdate): void {
  // Compared with `undefined` because `false` is a real new state, whereas for the other flags
  // `false` means no change.
  if (state !== undefined) helper.state = state;
  if (time) helper.time = Math.floor(Date.now() / 1000);
  if (count?.show) helper.count.show += 1;
  if (count?.close) helper.count.close += 1;
}

/**
 * Members become strings so that indexes parsed as numbers still compare equal. Anything but a
 * list gives an empty one, and a removal then removes nothing.
 */
function toList(value: unknown): string[] {
  return Array.isArray(value) ? value.map(String) : [];
}
