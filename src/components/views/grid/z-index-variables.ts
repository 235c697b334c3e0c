import { readCssVariableInt } from '@/ui/elements';

/** The layers of the grid as the style sheet sets them, for what is placed by script. */
export const zIndexVariables = {
  BACKDROP_Z_INDEX: readCssVariableInt('--backdrop-z-index', 0),
  FREE_TIME_AREA_Z_INDEX: readCssVariableInt('--free-time-area-z-index', 0),
  DRAGGABLE_CELL_HOVER_Z_INDEX: readCssVariableInt('--draggable-cell-hover-z-index', 0),
  CELL_Z_INDEX: readCssVariableInt('--cell-z-index', 1),
  CURRENT_TIME_Z_INDEX: readCssVariableInt('--current-time-z-index', 1),
  NEW_CELL_Z_INDEX: readCssVariableInt('--new-cell-z-index', 2),
  HEAD_Z_INDEX: readCssVariableInt('--head-z-index', 3),
  RESIZABLE_AREA_Z_INDEX: readCssVariableInt('--resizable-area-z-index', 3),
  FULLDAY_EVENT_Z_INDEX: readCssVariableInt('--fullday-event-z-index', 4),
  POSITIONED_MODAL_Z_INDEX: readCssVariableInt('--positioned-modal-z-index', 1005),
} as const;
