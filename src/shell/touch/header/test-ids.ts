/**
 * Gathers the touch header's test ids; `as const` keeps their literal types.
 */
export const TOUCH_HEADER_TEST_IDS = {
  header: 'touch-header',
  crossButton: 'cross-button',
  backButton: 'back-button',
  sidebarButton: 'sidebar-button',
  viewModeSelect: 'view-mode-select',
  selectView: 'selected-view',
} as const;
