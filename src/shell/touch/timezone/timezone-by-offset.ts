/*
 * Supplies a fixed set of cities to fall back on when a zone is to be offered, and the names for
 * zones that come without one. findOfferedZone puts them after the cities found by the server's
 * region and the region service, and tellShownZone searches them by zone name. The names are
 * formatted while the module loads, so whatever formatMessage needs must be ready by then.
 */
import { formatMessage } from '@/foundation/messages';

export interface OfferedZone {
  timezone: string;
  /**
   * findOfferedZone compares this strictly with the server's region id turned into a number, so a
   * string here would never match.
   */
  regionID: number;
  regionName: string;
}

/**
 * The region id also makes the message id: 1242 with 'Лондон' looks up `timezone.region1242`, and
 * 'Лондон' is the default message for it.
 */
function zone(timezone: string, regionID: number, name: string): OfferedZone {
  return {
    timezone,
    regionID,
    regionName: formatMessage({ id: `timezone.region${regionID}`, defaultMessage: name }),
  };
}

/** A city for each offset, in minutes east of UTC as its clocks stand in January. */
export const TIMEZONE_BY_OFFSET: Readonly<Record<string, OfferedZone>> = {
  '0': zone('Europe/London', 1242, 'Лондон'),
  '60': zone('Europe/Warsaw', 1943, 'Варшава'),
  '120': zone('Europe/Tallinn', 2336, 'Таллин'),
  '180': zone('Europe/Moscow', 5506, 'Москва'),
  '210': zone('Asia/Tehran', 1572, 'Тегеран'),
  '240': zone('Europe/Astrakhan', 5511, 'Астрахань'),
  '270': zone('Asia/Kabul', 1127, 'Кабул'),
  '300': zone('Asia/Yekaterinburg', 5529, 'Екатеринбург'),
  '330': zone('Asia/Kolkata', 1415, 'Колката'),
  '345': zone('Asia/Kathmandu', 1881, 'Катманду'),
  '360': zone('Asia/Bishkek', 1637, 'Бишкек'),
  '390': zone('Asia/Rangoon', 1873, 'Янгон'),
  '420': zone('Asia/Barnaul', 5513, 'Барнаул'),
  '480': zone('Asia/Irkutsk', 5532, 'Иркутск'),
  '540': zone('Asia/Yakutsk', 3028, 'Углегорск'),
  '570': zone('Australia/Darwin', 1070, 'Дарвин'),
  '600': zone('Asia/Vladivostok', 5522, 'Владивосток'),
  '630': zone('Australia/Adelaide', 1068, 'Аделаида'),
  '660': zone('Asia/Magadan', 5544, 'Магадан'),
  '720': zone('Asia/Anadyr', 2895, 'Лаврентия'),
  '780': zone('Pacific/Auckland', 1902, 'Веллингтон'),
  '-660': zone('Pacific/Pago_Pago', 1984, 'Паго-Паго'),
  '-600': zone('Pacific/Rarotonga', 1914, 'Раротонга'),
  '-540': zone('America/Juneau', 294, 'Джуно'),
  '-480': zone('America/Los_Angeles', 2038, 'Лос-Анджелес'),
  '-420': zone('America/Boise', 291, 'Бойсе'),
  '-360': zone('America/Mexico_City', 1835, 'Мехико'),
  '-300': zone('America/Havana', 1739, 'Гавана'),
  '-240': zone('America/Santo_Domingo', 1342, 'Санто-Доминго'),
  '-210': zone('America/St_Johns', 1621, 'Сент-Джонс'),
  '-180': zone('America/Asuncion', 1933, 'Асунсьон'),
  '-120': zone('America/Godthab', 1315, 'Нуук'),
  '-60': zone('Atlantic/Cape_Verde', 1591, 'Прая'),
};
