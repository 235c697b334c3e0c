/*
 * Wraps the host server's control endpoints in typed functions for the panel and the app. All of
 * them go through call, which sends and reads JSON; readReports also joins three journals into one
 * list.
 */
import type { Fault } from '../../server/faults/faults';
import type { SessionSettings } from '../../server/host-context';
import type { CrashEntry, SessionEntry, StatisticEntry } from '../../server/journal';

/** The server's switches, as tests use them. */
async function call<T>(method: string, path: string, body?: unknown): Promise<T> {
  const response = await fetch(`/host/control/${path}`, {
    method,
    headers: { 'content-type': 'application/json' },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
  // T is the caller's word, since nothing compares the reply with it. Even endpoints whose result
  // nobody uses have to answer with JSON, because parsing an empty body rejects.
  return response.json();
}

export type Settings = SessionSettings & { email: string };
/**
 * The id is what clearFault takes to switch the fault off.
 */
export type LiveFault = Fault & { id: number; seen: number };

export const readSettings = () => call<Settings>('GET', 'settings');
export const changeSettings = (change: Partial<SessionSettings>) => call('PATCH', 'settings', change);
export const readFaults = () => call<LiveFault[]>('GET', 'faults');
export const setFault = (fault: Fault) => call('POST', 'faults', fault);
export const clearFault = (id: number) => call('DELETE', `faults/${id}`);
export const refuseTokens = () => call('POST', 'refused-tokens', {});
/** Lets somebody else change the calendar while the page is open. */
export const playPart = (part: string) => call('POST', `calendar/play/${part}`);
export const resetHost = () => call('POST', 'reset');

/**
 * The id is made in readReports.
 */
export type Report = (StatisticEntry | CrashEntry | SessionEntry) & { id: string };

/** Whatever the page tells its makers. */
export async function readReports(): Promise<Report[]> {
  // Asked for in parallel; if one request fails, the whole reading does.
  const lists = await Promise.all([
    call<StatisticEntry[]>('GET', 'journal/statistic'),
    call<CrashEntry[]>('GET', 'journal/crash'),
    call<SessionEntry[]>('GET', 'journal/session'),
  ]);
  // The index starts at 0 in each list, so the third report of a list gets its kind and "-2". The
  // ids are unique only as long as no two lists share a kind.
  return lists.flatMap((list) => list.map((report, index) => ({ ...report, id: `${report.kind}-${index}` })));
}
