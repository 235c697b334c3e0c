/*
 * Finds the session that a request belongs to and keeps each one in memory from its first use,
 * with a folder of its own on disk. Saved settings are read back from that folder when the session
 * is created, which matters for the main one, as the folders of tests are removed at start.
 * Callers share one object for each id, so changes of settings and resets are made in place and
 * never replace it.
 */
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Context } from 'hono';
import { getCookie } from 'hono/cookie';
import { getProviderSession } from '../sign-in/provider-origin';
import { Faults } from './faults/faults';
import type { HostSession, SessionSettings } from './host-context';
import { Journal } from './journal';
import { createTokens, getTokenSession, readBearerToken } from './tokens';

const sessionCookie = 'host-session';
export const mainId = 'main';
const mainEmail = 'anna@korvalo.example';

/** How a session begins. */
export interface Beginning {
  profile: SessionSettings['profile'];
  timezone: string;
}

/** The same on every machine, as tests and measurements need it. */
const plainBeginning: Beginning = { profile: 'default', timezone: 'Europe/Moscow' };

type ResetListener = (session: HostSession) => void | Promise<void>;

/** The state of the stand-in: one session for the person at the phone and one for each running test. */
export class Sessions {
  private readonly sessions = new Map<string, HostSession>();
  private readonly resetListeners: ResetListener[] = [];

  constructor(
    private readonly dataDir: string,
    private readonly mainBeginning = plainBeginning,
  ) {
    // Sessions of tests end with the server that ran them.
    rmSync(join(dataDir, 'tests'), { recursive: true, force: true });
  }

  onReset(listener: ResetListener): void {
    this.resetListeners.push(listener);
  }

  /**
   * The first source that gives a non-empty id wins: the provider's host name, the cookie, the
   * header, then the start of the bearer token. With nothing but the token "t1.ab12" the session
   * is "t1"; with nothing at all the empty id fails the pattern and the main session answers.
   */
  of(request: Context): HostSession {
    const id =
      getProviderSession(request.req.url) ||
      getCookie(request, sessionCookie) ||
      request.req.header('x-host-session') ||
      getTokenSession(readBearerToken(request) ?? '');
    // The id names a folder, so anything but a plain word is not taken.
    return this.get(/^[\w-]{1,64}$/.test(id) ? id : mainId);
  }

  /**
   * The id must already be a plain word, since it becomes part of a path. Two calls with one id
   * return the same object.
   */
  get(id: string): HostSession {
    const known = this.sessions.get(id);
    if (known) return known;
    const dataDir = id === mainId ? join(this.dataDir, mainId) : join(this.dataDir, 'tests', id);
    mkdirSync(dataDir, { recursive: true });
    const session: HostSession = {
      id,
      email: id === mainId ? mainEmail : `${id.toLowerCase()}@korvalo.example`,
      timezone: this.getBeginning(id).timezone,
      dataDir,
      settings: { ...getFirstSettings(this.getBeginning(id)), ...readSettings(dataDir) },
      journal: new Journal(),
      faults: new Faults(),
      tokens: createTokens(id),
    };
    this.sessions.set(id, session);
    return session;
  }

  /**
   * Choosing a theme also marks it as chosen; without one the middle argument is undefined, which
   * `Object.assign` skips. The file gets the whole settings, not just the change, as it is
   * overwritten.
   */
  changeSettings(session: HostSession, change: Partial<SessionSettings>): void {
    Object.assign(session.settings, change.theme && { isThemeChosen: true }, change);
    writeFileSync(join(session.dataDir, settingsFile), JSON.stringify(session.settings));
  }

  /**
   * Listeners run one after another while the folder still exists, so that they can let go of
   * files in it before it is removed. One that throws stops the reset there, with the folder left
   * in place.
   */
  async reset(session: HostSession): Promise<void> {
    session.faults.clear();
    session.journal.clear();
    session.tokens.refuse();
    Object.assign(session.settings, getFirstSettings(this.getBeginning(session.id)));
    for (const listener of this.resetListeners) await listener(session);
    rmSync(session.dataDir, { recursive: true, force: true });
    mkdirSync(session.dataDir, { recursive: true });
  }

  private getBeginning(id: string): Beginning {
    return id === mainId ? this.mainBeginning : plainBeginning;
  }
}

const settingsFile = 'settings.json';

function getFirstSettings({ profile }: Beginning): SessionSettings {
  return {
    theme: 'light',
    profile,
    bridgePath: 'legacy',
    document: 'package',
    serverVariables: {},
    features: {},
    appConfig: {},
  };
}

/**
 * A file that is absent or cannot be parsed counts as no saved choice, so the first settings
 * stand.
 */
function readSettings(dataDir: string): Partial<SessionSettings> {
  try {
    return JSON.parse(readFileSync(join(dataDir, settingsFile), 'utf8'));
  } catch {
    return {};
  }
}
