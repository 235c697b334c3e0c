import { getTestDataProps } from '@/client/test-attributes';
import { EVENT_COLORS_ENABLED } from '@/config/constants';

export function getEventColorDataAttributes(token: string | null | undefined): Record<string, unknown> {
  return EVENT_COLORS_ENABLED ? getTestDataProps({ 'data-event-color': token || 'defaultEventColor' }) : {};
}

export function getEventCurrentColorDataAttributes(color: string): Record<string, unknown> {
  return getTestDataProps({ 'data-event-current-color': color });
}
