/*
 * Describes how the greeting page looks and what it offers for each holiday. The entries start
 * from a common base and override what differs. The page picks one by the kind in its state, and
 * the search action takes the holiday's type from the same entry, so the screen and the request
 * agree.
 */
import { toUserTimezone } from '@/config/user-time';
import { formatMessage } from '@/foundation/messages';
import type { CongratulationChip } from './congratulation-chips';
import { CongratulationInputMode, CongratulationKind } from './congratulation-vocabulary';
import { messages } from './messages';

export interface CongratulationConfig {
  id: CongratulationKind;
  /** The holiday as the server and the statistics know it. */
  type: string;
  pageName: string;
  holidayName: string;
  holidaySubName: string;
  tooltipText: string;
  chipsTitle: string;
  wishPlaceholder?: string;
  /**
   * The chips to offer, in the order they are listed.
   */
  enabledFilters: readonly CongratulationChip[];
  enabledFields: readonly CongratulationInputMode[];
  imageSize: number;
  imageSrc?: string;
  backgroundColor: string;
  darkThemeBackgroundColor: string;
}

const JANUARY = 0;

/** In January people still greet each other with the year that has just come. */
export function getGreetedYear(now: Date): number {
  // Any month after January already looks ahead: December 2026 and January 2027 both give 2027,
  // February 2027 gives 2028. The year and month are read as the Date shows them locally, so a
  // shift to another time zone has to be made before.
  return now.getFullYear() + (now.getMonth() === JANUARY ? 0 : 1);
}

/**
 * Spread first in each entry, so that what the entry sets itself wins, as the tooltip of the
 * default page and the background of the New Year one do. The birthday page replaces the list of
 * fields to add a description.
 */
const common = {
  pageName: formatMessage(messages.pageName),
  tooltipText: formatMessage(messages.holidayTooltip),
  enabledFields: [CongratulationInputMode.CHIPS],
  backgroundColor: '#F4F4F4',
  darkThemeBackgroundColor: 'var(--kesto--color_background)',
};

/**
 * The Record type demands an entry for each kind, so a new kind does not compile until it is
 * described here. The looked-up entry is therefore never undefined.
 */
export const CONGRATULATION_PAGE_CONFIGS: Record<CongratulationKind, CongratulationConfig> = {
  default: {
    ...common,
    id: CongratulationKind.Default,
    type: 'праздник',
    holidayName: formatMessage(messages.defaultName),
    holidaySubName: formatMessage(messages.defaultSubName),
    tooltipText: formatMessage(messages.defaultTooltip),
    chipsTitle: formatMessage(messages.defaultChipsTitle),
    enabledFilters: [
      'Love',
      'Brightness',
      'Travel',
      'Inspiration',
      'Money',
      'Ideas',
      'Achievements',
      'Concerns',
    ],
    imageSize: 251,
  },
  birthday: {
    ...common,
    id: CongratulationKind.Birthday,
    type: 'День рождения',
    holidayName: formatMessage(messages.birthdayName),
    holidaySubName: formatMessage(messages.birthdaySubName),
    chipsTitle: formatMessage(messages.birthdayChipsTitle),
    wishPlaceholder: formatMessage(messages.birthdayPlaceholder),
    enabledFilters: [
      'Love',
      'Good',
      'Money',
      'Travel',
      'Happiness',
      'Health',
      'Concerns',
      'Success',
      'Brightness',
    ],
    enabledFields: [CongratulationInputMode.DESCRIPTION, CongratulationInputMode.CHIPS],
    imageSize: 82,
  },
  newYear: {
    ...common,
    id: CongratulationKind.NewYear,
    type: 'Новый год',
    // A getter, because the other texts are formatted once, when the module loads. A tab left open
    // from January into February would otherwise keep the old year. Spreading this entry into
    // another object would fix the year at that moment.
    get holidayName() {
      return formatMessage(messages.newYearName, { year: getGreetedYear(toUserTimezone()) });
    },
    holidaySubName: formatMessage(messages.newYearSubName),
    chipsTitle: formatMessage(messages.newYearChipsTitle),
    wishPlaceholder: formatMessage(messages.newYearPlaceholder),
    enabledFilters: [
      'Love',
      'CozyEvenings',
      'SweetTangerines',
      'Money',
      'MagicalHoliday',
      'Concerns',
      'Happiness',
      'TastyOlivier',
    ],
    imageSize: 106,
    imageSrc: '/congratulations/newYear/new_year_light_2x.png',
    backgroundColor: '#EBF2FF',
  },
};
