/*
 * Builds the filter chips of the mail events page once, as the module loads. The options table
 * gives each kind its text, icon and colours, and the list from the config decides which of them
 * become chips.
 */
import { MlEventKind } from '@/config';
import { ML_EVENTS_PAGE_ENABLED_FILTERS } from '@/config/constants';
import { formatMessage, type Message } from '@/foundation/messages';
import {
  Icon24CalendarCheck,
  Icon24Mail,
  Icon24Plane,
  Icon24Receipt,
  Icon24ShoppingBag,
  Icon24Ticket,
} from '@/kit/icons';
import { messages } from './messages';

const ICON_SIZE = 18;
const { ORDER, TRAVEL, EVENTS, SUBSCRIBES, OTHERS, APPOINTMENT } = MlEventKind;

const getTint = (name: string) => `var(--kesto--calendar_color_background_${name}_tint)`;
const ACCENT_TINT = 'var(--kesto--color_background_accent_tint_alpha)';

function toOption(
  type: MlEventKind,
  title: Message,
  Icon: typeof Icon24Mail,
  tint: string,
  iconColor: string,
) {
  return {
    type,
    text: formatMessage(title),
    Icon: <Icon width={ICON_SIZE} height={ICON_SIZE} />,
    selectedBackgroundColor: tint,
    selectedTextColor: `var(--kesto--calendar_color_icon_${iconColor})`,
  };
}

const ML_FILTER_OPTIONS = [
  toOption(ORDER, messages.order, Icon24ShoppingBag, getTint('pink'), 'order'),
  toOption(TRAVEL, messages.travel, Icon24Plane, getTint('purple'), 'travel'),
  toOption(EVENTS, messages.events, Icon24Ticket, getTint('main_sky'), 'event'),
  toOption(SUBSCRIBES, messages.subscribes, Icon24Receipt, getTint('lime'), 'finance'),
  toOption(OTHERS, messages.others, Icon24Mail, ACCENT_TINT, 'others'),
  toOption(APPOINTMENT, messages.appointment, Icon24CalendarCheck, getTint('orange'), 'appointment'),
];

/**
 * The order is that of the config, not of the table: [TRAVEL, ORDER] puts travel first. A kind
 * that has no option above adds no chip, and one that is listed twice gives two.
 */
export const mlFilterChips = ML_EVENTS_PAGE_ENABLED_FILTERS.flatMap((kind) =>
  ML_FILTER_OPTIONS.filter(({ type }) => type === kind),
);
