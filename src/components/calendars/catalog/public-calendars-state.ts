/*
 * Keeps the catalogue's tree, the selected path, the ticks and the flags in one global state, and
 * derives from them what the screens show. The open category is not stored but looked up from the
 * tree and the path, so a change of either is enough to move it. Ticks are kept as differences
 * from the user's calendars, and the full selection is worked out from both.
 */
import { CalendarsPageMode } from '@/client/models';
import { createGlobalState, createGlobalStateSelector, defineActionsOf } from '@/foundation/state';
import { CatalogNode, findCatalogNode, findNearestFolder } from './catalog-node';
import { getTickedUids, hasPendingTicks, NO_TICKS, type PendingTicks } from './pending-ticks';

interface PublicCalendarsState extends PendingTicks {
  tree: CatalogNode;
  /** Follows the address. */
  selectedPath: readonly string[];
  /**
   * Uids of the calendars that the user has; the pending ticks are measured against them.
   */
  initSelectedPublicCalendars: readonly string[];
  /**
   * True from the start, so that a tree which is empty before the first load can be told from one
   * that came back empty.
   */
  isLoading: boolean;
  isTutorialMode: boolean;
}

export const publicCalendarsState = createGlobalState<PublicCalendarsState>('calendar/publicCalendarsState', {
  ...NO_TICKS,
  tree: new CatalogNode(),
  selectedPath: [],
  initSelectedPublicCalendars: [],
  isLoading: true,
  isTutorialMode: false,
});

export const setTutorialMode = defineActionsOf(publicCalendarsState)(
  'setTutorialMode',
  (_state, isTutorialMode: boolean) => ({ isTutorialMode }),
);

function getStatus({ tree, isLoading, isTutorialMode }: PublicCalendarsState) {
  return { isEmpty: Object.keys(tree.children).length === 0, isLoading, isTutorialMode };
}

export const selectCurrentCategory = createGlobalStateSelector(publicCalendarsState, (state) => {
  // A path that no longer exists still gives a node, at worst the root. The list of calendars is
  // created with its first entry, so its presence alone marks a node that holds some.
  const category = findCatalogNode(state.tree, state.selectedPath);
  return { category, isRoot: !category.parent, isTerminate: category.data?.calendars !== undefined };
});

/**
 * The search starts at the parent, or a folder would find itself. Chapters are passed over: from
 * "Спорт|Футбол" it leads to the root, from "Спорт|Футбол|Клубы" to "Футбол".
 */
export const selectParentFolder = createGlobalStateSelector(publicCalendarsState, ({ tree, selectedPath }) =>
  findNearestFolder(findCatalogNode(tree, selectedPath).parent ?? tree),
);

export const selectCatalogStatus = createGlobalStateSelector(publicCalendarsState, getStatus);

export const selectSaveStatus = createGlobalStateSelector(publicCalendarsState, (state) => {
  // In the tutorial skipping is offered only while nothing is ticked; a tick turns it into saving,
  // and taking the tick back restores it.
  const isNeedToSave = hasPendingTicks(state);
  return { ...getStatus(state), isNeedToSave, isSkip: state.isTutorialMode && !isNeedToSave };
});

export const selectCalendarsSelections = createGlobalStateSelector(publicCalendarsState, (state) => ({
  calendarsSelections: getTickedUids(state, state.initSelectedPublicCalendars),
}));

export const selectTutorialMode = createGlobalStateSelector(publicCalendarsState, ({ isTutorialMode }) => ({
  isTutorialMode,
}));

/** Where statistics say the user is. */
export function getCatalogSource(): CalendarsPageMode {
  // The selector is called as a plain function here, so this also works outside React components.
  return selectTutorialMode().isTutorialMode ? CalendarsPageMode.TUTORIAL : CalendarsPageMode.MAIN;
}
