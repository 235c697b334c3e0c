import { locationService } from './location-service';

/** The query as a record; of a repeated parameter the last value stays. */
export function getSearchParams(search: string = locationService.search): Record<string, string> {
  return Object.fromEntries(new URLSearchParams(search));
}
