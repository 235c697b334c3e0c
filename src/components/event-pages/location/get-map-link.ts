import type { FormLocation } from '@/components/form-model';
import { getPlatformName, MobilePlatform } from '@/config';
import { MAPS_URL } from '@/config/constants';
import { buildUrl } from '@/foundation/links';

/** The place in the device's own maps, or on the web where there are none. */
export function getMapLink(geo: FormLocation['geo'], platform: string = getPlatformName()): string | null {
  if (!geo || !Number.isFinite(geo.latitude) || !Number.isFinite(geo.longitude)) return null;
  const query = `${geo.latitude},${geo.longitude}`;
  if (platform === MobilePlatform.ANDROID) return buildUrl('geo:0,0', { q: query });
  if (platform === MobilePlatform.IOS) return buildUrl('maps://', { q: query });
  return buildUrl(`${MAPS_URL}/maps/search/`, { api: 1, query });
}
