/*
 * Serves web views their bridge script and takes in the messages they post. The script goes out
 * behind a config built for the caller's session, with that session's load-time faults already
 * applied. Messages come in by two routes: one only delivers them, the other delivers any sent
 * along as earlier ones and then asks for an answer. Both write to the session's journal and hand
 * over to the same message center.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Hono } from 'hono';
import { isArray, isString, matchesShape, type Shape } from '@/foundation/guards';
import type { AnswerPost, BridgeConfig, MessagesPost, ViewMessage } from '../bridge/host-view';
import { shorten } from '../bridge/shorten';
import type { messageFaultsAtLoad } from './faults/fault-kinds';
import type { HostSession } from './host-context';
import type { MessageCenter } from './message-center';
import { readBody } from './read-body';
import type { Sessions } from './sessions';

/** Messages that need nothing of the server: the phone shows them, or they are only noted. */
const plainMessages = [
  'onAppLoaded',
  'HideSpinner',
  'ShowSpinner',
  'onInitializationCompleted',
  'onErrorOccurred',
  'SendLog',
  'onAnalyticEventSent',
  'onLayoutChange',
  'onDateChanged',
  'onBackPressed',
  'OpenPopup',
  'ClosePopup',
  'CloseWidget',
  'onShowDialog',
  'onHapticFeedback',
  'onOpenDeeplink',
  'onGraphqlRequestSend',
  'onRouteChange',
  'Pong',
  'DownloadFile',
  'HandleAuthError',
];

const messagesShape: Shape = { view: isString, messages: (list) => isArray(list) && list.every(isMessage) };

interface BridgeParts {
  sessions: Sessions;
  messages: MessageCenter;
  webDir: string;
}

export function serveBridge(app: Hono, { sessions, messages, webDir }: BridgeParts): void {
  app.get('/host/bridge.js', (request) => {
    const script = readFileSync(join(webDir, 'bridge.js'), 'utf8');
    const config = JSON.stringify(getConfig(sessions.of(request), messages));
    return request.body(`window.hostBridgeConfig = ${config};\n${script}`, 200, {
      'content-type': 'text/javascript; charset=utf-8',
      'cache-control': 'no-store',
    });
  });

  // How many messages of each document have been taken so far. Both routes share it, so a message
  // that came through one is not taken again through the other.
  const takenCounts = new Map<string, number>();
  function take({ view, messages: told, documentId, offset = 0 }: MessagesPost, session: HostSession): void {
    // `offset` is the place of the first posted message in its document, so a repeated post gives
    // only its new tail. With 5 taken, offset 3 and 4 messages, the first 2 are skipped and the
    // count becomes 7. Without a document id nothing is skipped.
    const taken = Math.max((documentId && takenCounts.get(documentId)) || 0, offset);
    if (documentId) takenCounts.set(documentId, Math.max(taken, offset + told.length));
    for (const message of told.slice(taken - offset)) {
      note(session, view, message);
      if (message.direction === 'out') messages.tell({ view, ...message }, session);
    }
  }

  app.post('/host/bridge/messages', async (request) => {
    take(await readBody<MessagesPost>(request, messagesShape), sessions.of(request));
    return request.json({});
  });

  app.post('/host/bridge/answers', async (request) => {
    const session = sessions.of(request);
    const { view, message, before, isNew } = await readBody<AnswerPost>(request, {
      view: isString,
      message: isMessage,
      before: (post) => post === undefined || matchesShape(post, messagesShape),
    });
    // The earlier messages go first, so that a store is told before a read that depends on it.
    if (before) take(before, session);
    // A question not marked as new is still asked, but leaves no entry in the journal.
    if (isNew) note(session, view, message);
    return request.json((await messages.ask({ view, ...message }, session)) ?? {});
  });
}

function isMessage(value: unknown): boolean {
  return matchesShape(value, { name: isString, args: isArray });
}

function getConfig(session: HostSession, messages: MessageCenter): BridgeConfig {
  const names = [...plainMessages, ...messages.getHeardNames(), ...messages.getAnsweredNames()];
  // Each look counts as a call for the faults that match, so a fault with `times: 1` on a name
  // listed once is used up by one load.
  const getAtLoad = (kind: (typeof messageFaultsAtLoad)[number]) =>
    names.filter((name) => session.faults.take({ message: name }, [kind]) !== null);
  // Kept because two lists need it: a second look would count the faults again.
  const missing = getAtLoad('missing');
  return {
    // A family such as "DB::" has no method of its own: it needs the path that can answer.
    offered: names.filter((name) => !missing.includes(name) && !name.endsWith('::')),
    answered: messages.getAnsweredNames().filter((name) => !missing.includes(name)),
    throwing: getAtLoad('throws'),
  };
}

function note(session: HostSession, view: string, { direction, name, args }: ViewMessage): void {
  session.journal.add({ kind: 'message', at: Date.now(), view, direction, name, args: args.map(shorten) });
}
