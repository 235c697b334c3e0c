import { getOutsourcedThemesBaseUrl, setTrailingSlash } from '@/config';
import { ThemeModel } from '../model/theme-model';
import type { ThemeRecord } from '../model/theme-record';

/** A theme of the catalogue, with the style sheets that are made for the calendar. */
export class CalendarTheme extends ThemeModel {
  constructor(id: string, record: ThemeRecord | undefined) {
    super(id, 'calendar', record, setTrailingSlash(getOutsourcedThemesBaseUrl(), false));
  }
}
