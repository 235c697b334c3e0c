/*
 * Puts the colour select behind a dynamic import and preloads it at once when event colours are
 * enabled.
 */
import { EVENT_COLORS_ENABLED } from '@/config/constants';
import { lazyComponent } from '@/shell/lazy';

export const EventColorSelect = lazyComponent(
  async () => (await import('./event-color-select')).EventColorSelect,
);
if (EVENT_COLORS_ENABLED) void EventColorSelect.preload();
