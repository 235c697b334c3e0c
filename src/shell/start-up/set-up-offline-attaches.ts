/*
 * Links three things: the registry of attachments on screen, the service that saves files on the
 * device, and the state the screens read. What appears is handed over for saving, and its status
 * is asked for; what disappears loses its status. Later news from the service is gathered for a
 * moment and then merged. Both sources of statuses go through one merge, which lets in only what
 * is still on screen.
 */
import { debounce, omit } from 'es-toolkit';
import { OFFLINE_ATTACHES_STATUS_ENABLED } from '@/config/constants';
import { okResult, type Result } from '@/foundation/errors';
import {
  type CloudAttach,
  getOfflineAttachIds,
  OfflineAttachesService,
  OfflineAttachesVisibleService,
} from '@/offline';
import { type FileStatus, getAttachmentIdString } from '@/storage/services/attaches-download';
import { offlineAttachesState } from '@/ui/state';

/**
 * The keys are ids as text, such as `cloud:photo`, the same form that the registry and the state
 * are asked with.
 */
type AttachStatusMap = Record<string, { status: string }>;

const FLUSH_DELAY_MS = 100;

/** This code is loaded beside the first screen, which may be quicker: what is on it counts as added. */
function followVisibleAttaches(
  handler: (change: { added: CloudAttach[]; removed: CloudAttach[] }) => void,
): void {
  const registry = OfflineAttachesVisibleService.get();
  const toAttaches = (entries: { attach: CloudAttach }[]) => entries.map(({ attach }) => attach);
  // Subscribing and reading what is visible happen in one go, so nothing can appear unnoticed in
  // between.
  registry.on('change', ({ added, removed }) =>
    handler({ added: toAttaches(added), removed: toAttaches(removed) }),
  );
  // The list may be empty, which is why the handlers check the length before they act.
  handler({ added: toAttaches(registry.getVisible()), removed: [] });
}

function saveVisibleAttachesOffline(): void {
  followVisibleAttaches(({ added }) => {
    if (added.length > 0)
      void OfflineAttachesService.get().scheduleSaveAttachesOnManualAction(added, 'view-attach');
  });
}

/**
 * A result without data gives an empty map, so a failed request leaves the known statuses
 * untouched.
 */
function toAttachStatusMap({ data }: Result<FileStatus[]>): AttachStatusMap {
  return Object.fromEntries((data ?? []).map(({ id, status }) => [getAttachmentIdString(id), { status }]));
}

function mergeVisibleAttachStatuses(statuses: AttachStatusMap): void {
  // Checked at the time of merging, since an answer may come after its attachment has left the
  // screen. Its status would otherwise return to the state with nobody to remove it.
  const visible = Object.entries(statuses).filter(([id]) =>
    OfflineAttachesVisibleService.get().isVisible(id),
  );
  // Setting the state would count as a change even with nothing new in it.
  if (visible.length === 0) return;
  offlineAttachesState.set(({ attaches }) => ({ attaches: { ...attaches, ...Object.fromEntries(visible) } }));
}

async function loadStatuses(attaches: CloudAttach[]): Promise<void> {
  mergeVisibleAttachStatuses(
    toAttachStatusMap(await OfflineAttachesService.get().getAttachesStatus(attaches)),
  );
}

function trackVisibleAttachStatuses(): void {
  followVisibleAttaches(({ added, removed }) => {
    if (added.length > 0) void loadStatuses(added);
    // Attachments without a known status are passed over, so their leaving does not change the
    // state.
    const gone = getOfflineAttachIds(removed).filter((id) => id in offlineAttachesState.get().attaches);
    if (gone.length > 0) offlineAttachesState.set(({ attaches }) => ({ attaches: omit(attaches, gone) }));
  });
}

/** A download of many files tells of each; the screens hear of them together. */
function trackStatusUpdates(): void {
  let pending: AttachStatusMap = {};
  // Runs 100 ms after the last message, as each new one restarts the wait. If a file is told as
  // `not_cached` and then `cached` within that time, the later status wins and the state changes
  // once.
  const flush = debounce(() => {
    const statuses = pending;
    pending = {};
    mergeVisibleAttachStatuses(statuses);
  }, FLUSH_DELAY_MS);
  OfflineAttachesService.get().addStatusTrackListener({
    name: 'calendar/offline-attaches state update',
    handler: ({ files }) => {
      Object.assign(pending, toAttachStatusMap(okResult(files)));
      flush();
    },
  });
}

/** Attachments that come into view are kept on the device, and the screens know how far that has got. */
export function setUpOfflineAttaches(): void {
  // Not awaited: the attachments on screen are followed from this moment on.
  void OfflineAttachesService.get().setup();
  saveVisibleAttachesOffline();
  if (!OFFLINE_ATTACHES_STATUS_ENABLED) return;
  trackVisibleAttachStatuses();
  trackStatusUpdates();
}
