/*
 * Chooses the bundle chunks that a page should preload, going by the server-side settings. The
 * result keeps a fixed order: the vendors pattern if it is switched on, then one application
 * chunk, then the chunks of the enabled views. View modes are turned into chunk names through one
 * of two tables, touch or desktop.
 */
import { type PageSettings, ssrFeatureAccessor, TouchViewMode, ViewName } from '@/config';

/** A chunk's name, or a pattern for several. */
type PreloadableChunk = string | { name: RegExp; linkRel: 'preload' };
type ChunkByView = Readonly<Record<string, string | undefined>>;

const touchChunks: ChunkByView = {
  [TouchViewMode.AGENDA]: 'WrapAgendaPage',
  [TouchViewMode.DAY]: 'WrapDayEventsPage',
  [TouchViewMode.ML_EVENTS]: 'WrapMLEventsPage',
  [TouchViewMode.WEEK]: 'WeekEventsPage',
  [TouchViewMode.YEAR]: 'YearPage',
};

const desktopChunks: ChunkByView = {
  [ViewName.AGENDA]: 'Agenda',
  [ViewName.DAY]: 'Day',
  [ViewName.MONTH]: 'Month',
  [ViewName.WEEK]: 'Week',
  [ViewName.YEAR]: 'Year',
};

/** The chunks of the first screen, which the document asks for before any code does. */
export function getPreloadableChunkNames(isBraldenSuperapp = false): PreloadableChunk[] {
  const settings = ssrFeatureAccessor();
  const vendors: PreloadableChunk[] = settings.PRELOAD_VENDORS_LAZY
    ? [{ name: /vendors-lazy/, linkRel: 'preload' }]
    : [];
  return [...vendors, getAppChunk(settings, isBraldenSuperapp), ...getViewChunks(settings)];
}

function getAppChunk(settings: PageSettings, isBraldenSuperapp: boolean): string {
  // This test comes before the touch one, so a page with both flags gets 'ZuntalApp' while
  // getViewChunks still takes its views from the touch table.
  if (settings.IS_ROZIR_APP_SSR || isBraldenSuperapp) return 'ZuntalApp';
  if (settings.IS_TOUCH_APP_SSR) return 'TouchApp';
  return settings.IS_EMBEDDED_APP_SSR ? 'EmbeddedWebApp' : 'WebApp';
}

/**
 * A mode without an entry in its table adds nothing, since flatMap flattens the empty array away;
 * no undefined name reaches the list.
 */
function getViewChunks(settings: PageSettings): string[] {
  if (settings.DISABLE_PRELOAD_VIEWS) return [];
  return settings.IS_TOUCH_APP_SSR
    ? settings.TOUCH_VIEW_MODES.flatMap((view) => touchChunks[view] ?? [])
    : settings.ENABLED_VIEW_MODES.flatMap((view) => desktopChunks[view] ?? []);
}
