/*
 * Hooks that prepare the list's entries for the screen. Three of them take entries and return them
 * with thumbnail addresses, file addresses or an offline status added, so one can feed the next.
 * The fourth returns nothing: it registers ready cloud files with the offline service and takes
 * them back on unmounting.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { OFFLINE_ATTACHES, OFFLINE_ATTACHES_STATUS_ENABLED } from '@/config/constants';
import { useGlobalState } from '@/foundation/state/react';
import { getOfflineAttachId, OfflineAttachesVisibleService } from '@/offline';
import { offlineAttachesState } from '@/ui/state';
import { CloudAttachesService } from '../cloud/cloud-attaches-service';
import { getAttachFileUrl, withThumbUrl } from '../files/attach-addresses';
import {
  type AttachEntry,
  type AttachPayload,
  isReadyCloudAttach,
  toAttachPayload,
} from '../files/attach-entry';

type Entries = readonly AttachEntry[];

/** One check, with the first picture, opens the way for all of them. */
export function useAttachThumbs(entries: Entries): Entries {
  // Goes from idle through loading to ready and never back, so a picture added later is ready at
  // once.
  const [state, setState] = useState<'idle' | 'loading' | 'ready'>('idle');
  const shown = useMemo(
    () => entries.map((entry) => ({ ...withThumbUrl(entry), isThumbReady: state === 'ready' })),
    [entries, state],
  );
  const thumbUrl = shown.find((entry) => entry.thumbUrl)?.thumbUrl;

  useEffect(() => {
    // Setting the state runs this effect again, and the test for idle stops a second check. A
    // check that fails also ends in ready, because finally runs either way.
    if (!thumbUrl || state !== 'idle') return;
    setState('loading');
    void CloudAttachesService.get()
      .ensureThumbsCanLoad({ thumbUrl })
      .finally(() => setState('ready'));
  }, [thumbUrl, state]);

  return shown;
}

export function useAttachFileUrls(entries: Entries): Entries {
  return useMemo(() => entries.map((entry) => ({ ...entry, fileUrl: getAttachFileUrl(entry) })), [entries]);
}

export function useAttachOfflineStatus(entries: Entries): Entries {
  const [{ attaches: statuses }] = useGlobalState(offlineAttachesState);
  if (!OFFLINE_ATTACHES_STATUS_ENABLED) return entries;
  return entries.map((entry) => {
    const id = getOfflineAttachId(entry);
    if (!id) return entry;
    // A file with no status, or with one other than the two below, counts as not_cached.
    const status = statuses[id]?.status;
    return {
      ...entry,
      offlineStatus: status === 'cached' || status === 'downloading' ? status : 'not_cached',
    };
  });
}

/** What is on the screen is kept on the device, and its state is followed. */
export function useRegisterSavedAttaches(entries: Entries): void {
  // Payloads by entry id, as they were when registered. A file is thus registered once, and
  // unregistered with the same data even if its entry has changed or left the list.
  const registered = useRef(new Map<string, AttachPayload>());

  useEffect(() => {
    if (!OFFLINE_ATTACHES) return;
    const added = entries.filter((entry) => isReadyCloudAttach(entry) && !registered.current.has(entry.id));
    for (const entry of added) registered.current.set(entry.id, toAttachPayload(entry));
    if (added.length > 0) OfflineAttachesVisibleService.get().register(added.map(toAttachPayload));
  }, [entries]);

  useEffect(() => {
    // The map is filled in place and never replaced, so the one taken at mounting holds the later
    // additions too.
    const all = registered.current;
    return () => {
      if (all.size > 0) OfflineAttachesVisibleService.get().unregister([...all.values()]);
      // Emptied so that files are registered anew if React runs the effects again on the same
      // instance.
      all.clear();
    };
  }, []);
}
