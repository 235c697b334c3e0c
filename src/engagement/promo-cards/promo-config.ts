/*
 * Lists the promos with their texts, pictures and show limits, and picks those that are active.
 * The entries are built first and then filtered by their own enable flag and by the conditions of
 * their type. Order is kept through the filter and matters later, because the first promo that is
 * due gets chosen.
 */
import { InAppPromoType } from '@/config';
import {
  BASE_STATIC_IMGS2_URL,
  CONGRATULATIONS_PAGE_ENABLED,
  EVENT_NOTE_ENABLED,
  EVENT_NOTE_PROMO,
} from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';

export const NativePromoType = {
  SUPERAPP_WIDGET: 'superapp_widget',
  CONGRATULATIONS_NEW_YEAR: 'congratulations_new_year',
} as const;
export type NativePromoType = (typeof NativePromoType)[keyof typeof NativePromoType];

interface PromoContent {
  title?: string;
  description?: string;
  submitBtnTitle?: string;
  imgUrl?: string;
  imgUrlDark?: string;
}

export interface PromoConfigEntry {
  /** One of our types, or whatever the remote configuration names. */
  type: string;
  enable: boolean;
  show_max_count: number;
  /** Milliseconds between two shows. */
  showTimeout: number;
  default?: PromoContent;
  ios?: PromoContent;
}

/**
 * Both promos built here are off unless an entry's enable is changed; 600_000 ms is ten minutes
 * between two shows of the same promo.
 */
const SHOW_RULES = { enable: false, show_max_count: 5, showTimeout: 600_000 };

/**
 * For 'new-year-promo' and '2x' the light address ends in promo/new-year-promo-light-2x.png and
 * the dark one in promo/new-year-promo-dark-2x.png.
 */
function getPictures(name: string, scale: string): PromoContent {
  const start = `${BASE_STATIC_IMGS2_URL}promo/${name}`;
  return { imgUrl: `${start}-light-${scale}.png`, imgUrlDark: `${start}-dark-${scale}.png` };
}

export function getPromoEntries(): PromoConfigEntry[] {
  const widget = {
    ...SHOW_RULES,
    type: NativePromoType.SUPERAPP_WIDGET,
    default: {
      title: formatMessage(messages.widgetTitle),
      description: formatMessage(messages.widgetDescription),
      submitBtnTitle: formatMessage(messages.addWidget),
      ...getPictures('promo-widget-android', 'x'),
    },
    ios: {
      title: formatMessage(messages.iosWidgetTitle),
      description: formatMessage(messages.iosWidgetDescription),
      submitBtnTitle: formatMessage(messages.addWidget),
      ...getPictures('promo-widget-ios', 'x'),
    },
  };
  const newYear = {
    ...SHOW_RULES,
    type: NativePromoType.CONGRATULATIONS_NEW_YEAR,
    default: {
      title: formatMessage(messages.newYearTitle),
      description: formatMessage(messages.newYearDescription),
      submitBtnTitle: formatMessage(messages.congratulate),
      ...getPictures('new-year-promo', '2x'),
    },
  };
  return [widget, newYear, EVENT_NOTE_PROMO];
}

/** In the New Year season the greeting takes the place of the widget. */
export function getActivePromos(entries: readonly PromoConfigEntry[]): PromoConfigEntry[] {
  const enabled = entries.filter(({ enable }) => enable);
  // Needs both the page constant and an enabled greeting; a disabled greeting therefore does not
  // push the widget out.
  const isNewYearSeason =
    CONGRATULATIONS_PAGE_ENABLED &&
    enabled.some(({ type }) => type === NativePromoType.CONGRATULATIONS_NEW_YEAR);
  // The widget and the greeting get opposite values, so they are never active together.
  const conditions: Record<string, boolean> = {
    [NativePromoType.SUPERAPP_WIDGET]: !isNewYearSeason,
    [NativePromoType.CONGRATULATIONS_NEW_YEAR]: isNewYearSeason,
    [InAppPromoType.EVENT_NOTE]: EVENT_NOTE_ENABLED,
  };
  // A type without a condition passes, so a new entry needs only its enable flag.
  return enabled.filter(({ type }) => conditions[type] ?? true);
}
