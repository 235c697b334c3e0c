import { getCurrentUserEmail } from '@/client/user';
import { DRAFTS_NAMESPACE, draftsState, type EventDraft } from '@/components/form-services';
import { isDateText, isObject, isPlainObject, isString, listOf, matchesShape } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import { defineActionsOf } from '@/foundation/state';
import { withWebLock } from '@/storage/db';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';

export type DraftsMap = Readonly<Record<string, EventDraft>>;

const getStorageKey = () => `${getCurrentUserEmail()}__draft`;

const setUserDrafts = defineActionsOf(draftsState)(
  'setUserDrafts',
  (_state, { drafts }: { drafts: DraftsMap }) => ({ drafts }),
);

/** Years of more digits begin with a sign, and have no day in the list. */
const isDayText = (value: unknown) => isDateText(value) && /^\d/.test(value);

function isDraft(value: unknown): value is EventDraft {
  return matchesShape(value, {
    title: (title) => isString(title ?? ''),
    from: isDayText,
    to: isDayText,
    calendar: isPlainObject,
    attendees: listOf(isObject),
  });
}

/** One unreadable draft does not cost the user the others. */
function parseDrafts(text: string): DraftsMap | undefined {
  const stored = safeJsonParse(text, undefined);
  if (!isPlainObject(stored)) return undefined;
  const drafts: Record<string, EventDraft> = {};
  for (const [draftUid, draft] of Object.entries(stored)) {
    if (isDraft(draft)) drafts[draftUid] = { ...draft, draftUid };
    else AppLogger.get().warn('[getDraftsFromStorage] skipped a malformed draft', { draftUid });
  }
  return drafts;
}

function reportFailure(statistic: string, message: string, error: unknown): void {
  AppLogger.get().error(message, { error });
  getVexor().send(statistic, { rlog: 'err_draft_super_app_storage', rlog_message: { error } });
}

const reportLoadFailure = (error: unknown) =>
  reportFailure('err_get_draft_storage', '[getDraftsFromStorage] failed to load drafts', error);

/** What people write in drafts is private, and logs leave the device. */
const describe = (drafts: DraftsMap) => ({ count: Object.keys(drafts).length });

async function readDrafts(): Promise<DraftsMap | null | undefined> {
  try {
    const text = await (await getKeyValueStorage()).getItemOrThrow(getStorageKey());
    if (!text) return null;
    const drafts = parseDrafts(text);
    if (!drafts) {
      reportLoadFailure(new Error('The stored drafts are damaged'));
      return null;
    }
    AppLogger.get().info('[getDraftsFromStorage] drafts loaded', describe(drafts));
    AppLogger.get().debug('[getDraftsFromStorage] user drafts', describe(drafts));
    await setUserDrafts({ drafts });
    return drafts;
  } catch (error) {
    reportLoadFailure(error);
    return undefined;
  }
}

/**
 * Null when nothing is stored, nothing when the storage did not tell. A text that was cut off counts as none: nobody
 * can read it any more, and it would keep every later draft from being stored. Waits for a change that is being written: the
 * screens would go back to what was there before.
 */
export const getDraftsFromStorage = () => withWebLock(DRAFTS_NAMESPACE, readDrafts);

/** Tells whether they were written. */
async function setDraftsToStorage(drafts: DraftsMap): Promise<boolean> {
  try {
    await (await getKeyValueStorage()).setItem(getStorageKey(), JSON.stringify(drafts));
    AppLogger.get().info('[setDraftsToStorage] drafts updated');
    AppLogger.get().debug('[setDraftsToStorage] new drafts', describe(drafts));
    await setUserDrafts({ drafts });
    return true;
  } catch (error) {
    reportFailure('err_set_draft_storage', '[setDraftsToStorage] failed to save drafts', error);
    return false;
  }
}

/**
 * All drafts are one stored value, and every form has a web view of its own: a change starts from what is stored
 * now, with the other web views kept out, or it would wipe what they have saved.
 */
export async function changeStoredDrafts(change: (drafts: DraftsMap) => DraftsMap): Promise<boolean> {
  // Without a network a page may not know yet whose they are. Their owner would not find them, but others would.
  if (!getCurrentUserEmail()) return false;
  const isWritten = await withWebLock(DRAFTS_NAMESPACE, async () => {
    const stored = await readDrafts();
    return stored !== undefined && setDraftsToStorage(change(stored ?? {}));
  });
  return isWritten === true;
}
