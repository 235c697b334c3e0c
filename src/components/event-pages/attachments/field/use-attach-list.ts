import isEqual from 'fast-deep-equal';
import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { AttachesRowProps } from '@/components/event-form';
import { useLatestCallback } from '@/foundation/state/react';
import { type AttachEntry, isReadyCloudAttach, toAttachPayload, toSavedAttach } from '../files/attach-entry';

export interface AttachList {
  entries: readonly AttachEntry[];
  /** As they are at this moment, for work that has waited for something. */
  getEntries: () => readonly AttachEntry[];
  update: (change: (entries: readonly AttachEntry[]) => readonly AttachEntry[]) => void;
}

const isUnfinished = ({ error, loadingInfo }: AttachEntry) =>
  error !== undefined || loadingInfo?.isLoading === true;

/** The field's own list, and what the form is told of it. */
export function useAttachList({
  attaches,
  isSaving,
  onChanged,
  enableSubmitButton,
  disableSubmitButton,
  setAttachesWarningShow,
}: AttachesRowProps): AttachList {
  const [entries, setEntries] = useState<readonly AttachEntry[]>(() => attaches.map(toSavedAttach));
  const latest = useRef(entries);
  const getEntries = useCallback(() => latest.current, []);
  const update = useCallback<AttachList['update']>((change) => {
    latest.current = change(latest.current);
    setEntries(latest.current);
  }, []);

  useLayoutEffect(() => {
    update((list) =>
      attaches.every(({ shareID }) => list.some((entry) => entry.shareID === shareID))
        ? list
        : [...attaches.map(toSavedAttach), ...list.filter(isUnfinished)],
    );
  }, [attaches, update]);

  // Even a save that seems to have failed may have reached the server.
  useEffect(() => {
    if (isSaving) update((list) => list.map((entry) => ({ ...entry, isSaved: !isUnfinished(entry) })));
  }, [isSaving, update]);

  const report = useLatestCallback((list: readonly AttachEntry[]) => {
    const payloads = list.filter((entry) => entry.isSaved || isReadyCloudAttach(entry)).map(toAttachPayload);
    if (!isEqual(payloads, attaches.map(toAttachPayload))) onChanged(payloads);
    setAttachesWarningShow(list.length > 0);
    if (list.some(isUnfinished)) disableSubmitButton();
    else enableSubmitButton();
  });
  useEffect(() => {
    // A list that is about to be replaced would undo the change that replaces it.
    if (entries === latest.current) report(entries);
  }, [entries, report]);
  // The row goes when the event becomes a task; nothing could lift the block then.
  useEffect(() => enableSubmitButton, [enableSubmitButton]);

  return { entries, getEntries, update };
}
