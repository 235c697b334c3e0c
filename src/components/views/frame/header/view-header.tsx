/*
 * Draws the menu button, the view select and the day picker, and turns the last two into
 * navigation. The address holds the mode and the date: a change of view keeps the day, a picked
 * day keeps the view. A native date input whose text does not parse leads back to the date already
 * shown.
 */
import type { ChangeEvent } from 'react';
import { DayInCalendarIcon, FixedSelect } from '@/components/controls';
import { IS_IFRAME_IN_SILVANO } from '@/config/constants';
import { parseDay, toCalendarDate, toClockDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { classNames, IconButton } from '@/kit';
import { Icon24Menu } from '@/kit/icons';
import { HeaderStyles, TOUCH_HEADER_TEST_IDS, VIEW_MODE_OPTIONS } from '@/shell/touch';
import { getVexor } from '@/telemetry/radar';
import { setSidebarOpen } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { dayInSight, useNavigateToView, useViewStateFromPathWithSync } from '@/ui/view-state';
import { messages } from '../messages';

const MENU_ICON_SIZE = IS_IFRAME_IN_SILVANO ? 20 : 24;

/** The page's own header, for hosts that draw no toolbar. */
export function ViewHeader() {
  const { viewMode, viewDate } = useViewStateFromPathWithSync();
  const navigateToView = useNavigateToView();

  function openSidebar() {
    getVexor().send('sandwich_click');
    setSidebarOpen(true);
  }

  function changeView({ target }: ChangeEvent<HTMLSelectElement>) {
    // The select gives a plain string; the option found by it gives a value that navigateToView
    // accepts.
    const option = VIEW_MODE_OPTIONS.find(({ value }) => value === target.value);
    // An unknown value or the current mode neither navigates nor counts as a change.
    if (!option || option.value === viewMode) return;
    getVexor().send(`change_view_select_to_${option.value}`);
    // The day in sight may differ from the address, as swiping the week does not change that.
    // Using viewDate alone would throw the user back to the day before the swipe.
    navigateToView(option.value, dayInSight.get() ?? viewDate);
  }

  // Serves the web picker, which gives a Date; the native input gives text and has its own
  // handler, which sends no such statistic.
  function pickDay(date: Date) {
    getVexor().send('watch_mini_calendar');
    navigateToView(viewMode, toCalendarDate(date));
  }

  return (
    <header
      className={classNames(HeaderStyles.header, HeaderStyles.viewHeader)}
      {...getTestIdProps(TOUCH_HEADER_TEST_IDS.header)}
    >
      <IconButton
        label={formatMessage(messages.openSidebar)}
        onClick={openSidebar}
        {...getTestIdProps(TOUCH_HEADER_TEST_IDS.sidebarButton)}
      >
        <Icon24Menu width={MENU_ICON_SIZE} height={MENU_ICON_SIZE} />
      </IconButton>
      <div data-view={viewMode} {...getTestIdProps(`${TOUCH_HEADER_TEST_IDS.selectView}-${viewMode}`)}>
        <FixedSelect
          aria-label={formatMessage(messages.viewSelect)}
          options={VIEW_MODE_OPTIONS}
          value={viewMode}
          onChange={changeView}
          popupDirection="bottom"
          containerTestId={TOUCH_HEADER_TEST_IDS.viewModeSelect}
          optionsTestIdPrefix="view-header"
        />
      </div>
      <DayInCalendarIcon
        viewDate={toClockDate(viewDate)}
        isNativeInput={!IS_IFRAME_IN_SILVANO}
        handleDayChangeNative={({ target }) => navigateToView(viewMode, parseDay(target.value) ?? viewDate)}
        handleDayChangeWeb={pickDay}
      />
    </header>
  );
}
