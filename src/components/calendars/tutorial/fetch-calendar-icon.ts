import axios from 'axios';
import { setTrailingSlash } from '@/config';
import { BASE_STATIC_URL, CALENDAR_PUBLIC_HOST } from '@/config/constants';
import { cleanSvg } from './clean-svg';

const SVG_TYPE = 'image/svg+xml';
const TIMEOUT_MS = 10_000;

/** Null for any failure: a tile does without its icon. */
export async function fetchCalendarIcon(image: string, signal: AbortSignal): Promise<SVGSVGElement | null> {
  const url = `${setTrailingSlash(BASE_STATIC_URL, false)}/hb/${CALENDAR_PUBLIC_HOST}/static/${image}`;
  try {
    // Past the calendar's own clients: a picture that fails says nothing about the network, and is not logged.
    const { data, headers } = await axios.get<string>(url, {
      signal,
      timeout: TIMEOUT_MS,
      responseType: 'text',
    });
    return headers['content-type'] === SVG_TYPE ? cleanSvg(data) : null;
  } catch {
    return null;
  }
}
