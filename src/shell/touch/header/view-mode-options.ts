/*
 * Lists the view modes a user can select, each with its label, and keeps those that
 * TOUCH_VIEW_MODES includes.
 */
import { TouchViewMode } from '@/config';
import { ML_EVENTS_PAGE_NAME, TOUCH_VIEW_MODES } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import type { SelectOption } from '@/kit';
import { messages } from './messages';

export interface ViewModeOption extends SelectOption {
  value: TouchViewMode;
  label: string;
}

/**
 * The order is the one written here, whatever the order of TOUCH_VIEW_MODES; a mode missing here,
 * such as YEAR, is not offered even if it is enabled there.
 */
export const VIEW_MODE_OPTIONS: ViewModeOption[] = [
  { value: TouchViewMode.AGENDA, label: formatMessage(messages.agenda) },
  { value: TouchViewMode.DAY, label: formatMessage(messages.day) },
  { value: TouchViewMode.WEEK, label: formatMessage(messages.week) },
  { value: TouchViewMode.ML_EVENTS, label: ML_EVENTS_PAGE_NAME },
].filter(({ value }) => TOUCH_VIEW_MODES.includes(value));
