/*
 * Marks elements with their event colour for tests. The token's attribute appears only with event
 * colours enabled, and has a fixed name for no token.
 */
import { EVENT_COLORS_ENABLED } from '@/config/constants';
import { getTestDataProps } from '@/ui/test-attributes';

export function getEventColorDataAttributes(token: string | null | undefined): Record<string, unknown> {
  return EVENT_COLORS_ENABLED ? getTestDataProps({ 'data-event-color': token || 'defaultEventColor' }) : {};
}

export function getEventCurrentColorDataAttributes(color: string): Record<string, unknown> {
  return getTestDataProps({ 'data-event-current-color': color });
}
