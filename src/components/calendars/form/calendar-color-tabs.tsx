/*
 * Offers the calendar colours as swatches under a single titled tab. The starting swatch is found
 * once, from the colour at mount, and picks are passed straight to onPick. A colour changed from
 * outside later does not move the mark.
 */
import { useState } from 'react';
import { IS_IFRAME_IN_SILVANO, IS_TOUCH } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { CALENDAR_COLORS } from './calendar-colors';
import { ColorSelect } from './color-select';
import { CALENDAR_FORM_MESSAGES as messages } from './messages';
import { Tabs } from './tabs';
import { CALENDAR_FORM_TEST_IDS } from './test-ids';

export function CalendarColorTabs({ color, onPick }: { color: string; onPick: (color: string) => void }) {
  // Read once: of two equal swatches the tapped one is to stay active, not the first.
  const [initialIndex] = useState(() => CALENDAR_COLORS.indexOf(color.toUpperCase()));
  // A touch screen gets large swatches in a scrolling row, except inside that iframe, which is
  // laid out as on a desktop.
  const isRow = IS_TOUCH && !IS_IFRAME_IN_SILVANO;

  const content = (
    <ColorSelect
      colors={CALENDAR_COLORS}
      initialActiveIndex={initialIndex}
      isScrollable={isRow}
      size={isRow ? 'large' : 'small'}
      onPick={onPick}
    />
  );
  return (
    <Tabs
      tabs={[
        { title: formatMessage(messages.color), titleTestId: CALENDAR_FORM_TEST_IDS.COLORS_TITLE, content },
      ]}
    />
  );
}
