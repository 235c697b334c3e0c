/*
 * Issues access tokens for a session, checks them and reads them from requests. Their ends of life
 * are held in memory only, so none is accepted after a restart.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import type { Tokens } from './host-context';

const lifeMs = 60 * 60 * 1000;

/** The token begins with the session's id, by which the services find the state that belongs to it. */
export function createTokens(sessionId: string): Tokens {
  const endOfLife = new Map<string, number>();
  return {
    issue() {
      const token = `${sessionId}.${randomBytes(12).toString('hex')}`;
      endOfLife.set(token, Date.now() + lifeMs);
      return token;
    },
    // An unknown or refused token has no entry and counts as ended at 0.
    accepts: (token) => !!token && (endOfLife.get(token) ?? 0) > Date.now(),
    // Without an argument every token of the session is refused.
    refuse(token) {
      if (token === undefined) endOfLife.clear();
      else endOfLife.delete(token);
    },
  };
}

export function readBearerToken(request: Context): string | undefined {
  return request.req.header('authorization')?.replace(/^Bearer /i, '');
}

/**
 * Cuts at the last dot: "t1.ab12" gives "t1", and a text without a dot gives an empty id.
 */
export function getTokenSession(token: string): string {
  return token.slice(0, Math.max(0, token.lastIndexOf('.')));
}
