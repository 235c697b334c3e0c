import type { Context, Hono } from 'hono';
import type { Faults } from './faults/faults';
import type { Journal } from './journal';

/**
 * One service of the stand-in: the calendar API, the telemetry collectors, the local databases.
 * It is listed in `services.ts` and gets its routes and message handlers in place before the server listens.
 */
export interface HostService {
  name: string;
  register(app: Hono, context: HostContext): void | Promise<void>;
}

export interface HostContext {
  /** Whose request this is. Tests run side by side, each in a session of its own. */
  sessionOf(request: Context): HostSession;
  /**
   * Answers the bridge messages of this name or, when it ends in "::", those that begin with it. They may
   * arrive out of order and wait as long as they need, each by itself.
   */
  answerMessage(name: string, handler: MessageHandler): void;
  /** Hears the messages of this name that ask for no answer, in the order in which a web view sent them. */
  hearMessage(name: string, listener: MessageListener): void;
  /** Runs before a session's folder is emptied: close its files and forget what is kept in memory for it. */
  onReset(listener: (session: HostSession) => void | Promise<void>): void;
}

export interface HostSession {
  /** "main" for a person at the phone, a text of its own for each test. */
  id: string;
  /** The signed-in user. */
  email: string;
  /** Where the sample people live at first. */
  timezone: string;
  /** Folder for what outlives a restart. It exists; `reset` empties it. */
  dataDir: string;
  settings: SessionSettings;
  /** Every request and bridge message, in order of arrival. The server writes these by itself. */
  journal: Journal;
  /** Faults of requests and messages are applied by the server; a service asks only for kinds of its own. */
  faults: Faults;
  tokens: Tokens;
}

export interface SessionSettings {
  theme: 'light' | 'dark';
  /** Until somebody chooses a theme, the phone takes that of the desk it lies on. */
  isThemeChosen?: boolean;
  /** Which set of remote keys the page gets: addresses alone, or every feature that can be tried here. */
  profile: 'default' | 'full';
  bridgePath: 'legacy' | 'current';
  /** Who writes the document: the build, or the page server for the user or for a visitor who is not signed in. */
  document: 'package' | 'server' | 'server-signed-out';
  /** Variables of the template engine over its usual ones, such as "TestServer". */
  serverVariables: Record<string, unknown>;
  /** Remote keys over those of the profile. */
  features: Record<string, unknown>;
  /** Keys of the app configuration over its usual ones, such as "app-mode". */
  appConfig: Record<string, unknown>;
}

export interface Tokens {
  issue(): string;
  /** False for a token that is unknown, refused or past its end of life. */
  accepts(token: string | null | undefined): boolean;
  /** Refuses one token or, without an argument, every token issued so far. */
  refuse(token?: string): void;
}

export interface NativeMessage {
  /** Which web view sent it. */
  view: string;
  /** When its document was loaded. */
  loadedAt?: number;
  path: 'legacy' | 'current';
  name: string;
  args: unknown[];
}

export interface NativeReply {
  /** What `send` gives back on the current path; the legacy path has no such answer. */
  result?: unknown;
  /** On the current path `send` fails with this. */
  failure?: unknown;
  /** Messages to the web view that asked. */
  events?: { type: string; payload?: unknown }[];
  /** Nobody answers, and the page waits. Told at once: a browser has too few connections to leave some open. */
  isSilent?: boolean;
}

export type MessageHandler = (
  message: NativeMessage,
  session: HostSession,
) => NativeReply | undefined | Promise<NativeReply | undefined>;

export type MessageListener = (message: NativeMessage, session: HostSession) => void;
