import isEqual from 'fast-deep-equal';
import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { AttachesRowProps } from '@/components/event-form';
import { getFileKey } from '@/config/vocabulary/file-key';
import { mergeList } from '@/foundation/plain-data';
import { type AttachEntry, isReadyCloudAttach, toAttachPayload, toSavedAttach } from '../files/attach-entry';
import { withoutFiles } from '../files/without-files';

export interface AttachList {
  entries: readonly AttachEntry[];
  /** As they are at this moment, for work that has waited for something. */
  getEntries: () => readonly AttachEntry[];
  update: (change: (entries: readonly AttachEntry[]) => readonly AttachEntry[]) => void;
}

const isUnfinished = ({ error, loadingInfo }: AttachEntry) =>
  error !== undefined || loadingInfo?.isLoading === true;

const listFinished = (entries: readonly AttachEntry[]) =>
  entries.filter((entry) => entry.isSaved || isReadyCloudAttach(entry));

/** The field's own list: the event's files, and those on their way to it. */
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
  const show = useCallback((list: readonly AttachEntry[]) => {
    latest.current = list;
    setEntries(list);
  }, []);

  const update = useCallback<AttachList['update']>(
    (change) => {
      const before = listFinished(latest.current);
      show(change(latest.current));
      const after = listFinished(latest.current);
      if (isEqual(before.map(getFileKey), after.map(getFileKey))) return;
      // Only what was done here: the event's list may have changed elsewhere.
      const files = { getKey: getFileKey, isSame: () => true };
      onChanged((others) => mergeList(before, after, others, files).map(toAttachPayload));
    },
    [show, onChanged],
  );

  useLayoutEffect(() => {
    const known = latest.current;
    const gone = new Set(withoutFiles(known, attaches));
    const kept = known.filter((entry) => isUnfinished(entry) || !gone.has(entry));
    const arrived = withoutFiles(attaches, known).map(toSavedAttach);
    if (kept.length < known.length || arrived.length > 0) show([...kept, ...arrived]);
  }, [attaches, show]);

  // Even a save that seems to have failed may have reached the server.
  useEffect(() => {
    if (isSaving) update((list) => list.map((entry) => ({ ...entry, isSaved: !isUnfinished(entry) })));
  }, [isSaving, update]);

  useEffect(() => {
    setAttachesWarningShow(entries.length > 0);
    if (entries.some(isUnfinished)) disableSubmitButton();
    else enableSubmitButton();
  }, [entries, setAttachesWarningShow, disableSubmitButton, enableSubmitButton]);
  // The row goes when the event becomes a task; nothing could lift the block then.
  useEffect(() => enableSubmitButton, [enableSubmitButton]);

  return { entries, getEntries, update };
}
