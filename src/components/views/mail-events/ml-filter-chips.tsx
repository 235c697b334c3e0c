import { MlEventKind } from '@/config';
import { ML_EVENTS_PAGE_ENABLED_FILTERS } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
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

const ML_KIND_TITLES: Readonly<Record<MlEventKind, string>> = {
  [EVENTS]: formatMessage(messages.events),
  [ORDER]: formatMessage(messages.order),
  [SUBSCRIBES]: formatMessage(messages.subscribes),
  [TRAVEL]: formatMessage(messages.travel),
  [OTHERS]: formatMessage(messages.others),
  [APPOINTMENT]: formatMessage(messages.appointment),
};

function toOption(
  type: MlEventKind,
  Icon: typeof Icon24Mail,
  selectedBackgroundColor: string,
  selectedIconColor: string,
) {
  return {
    type,
    text: ML_KIND_TITLES[type],
    Icon: <Icon width={ICON_SIZE} height={ICON_SIZE} />,
    selectedBackgroundColor,
    selectedTextColor: selectedIconColor,
  };
}

const ML_FILTER_OPTIONS = [
  toOption(
    ORDER,
    Icon24ShoppingBag,
    'var(--kesto--calendar_color_background_pink_tint)',
    'var(--kesto--calendar_color_icon_order)',
  ),
  toOption(
    TRAVEL,
    Icon24Plane,
    'var(--kesto--calendar_color_background_purple_tint)',
    'var(--kesto--calendar_color_icon_travel)',
  ),
  toOption(
    EVENTS,
    Icon24Ticket,
    'var(--kesto--calendar_color_background_main_sky_tint)',
    'var(--kesto--calendar_color_icon_event)',
  ),
  toOption(
    SUBSCRIBES,
    Icon24Receipt,
    'var(--kesto--calendar_color_background_lime_tint)',
    'var(--kesto--calendar_color_icon_finance)',
  ),
  toOption(
    OTHERS,
    Icon24Mail,
    'var(--kesto--color_background_accent_tint_alpha)',
    'var(--kesto--calendar_color_icon_others)',
  ),
  toOption(
    APPOINTMENT,
    Icon24CalendarCheck,
    'var(--kesto--calendar_color_background_orange_tint)',
    'var(--kesto--calendar_color_icon_appointment)',
  ),
];

export const mlFilterChips = ML_EVENTS_PAGE_ENABLED_FILTERS.flatMap((kind) =>
  ML_FILTER_OPTIONS.filter(({ type }) => type === kind),
);
