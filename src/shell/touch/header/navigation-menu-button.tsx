/*
 * Shows the name of the current view mode on a button and opens the native navigation menu when it
 * is pressed. The mode comes from the path, and its name from a table that is filled once, when
 * the module loads. The click handler needs nothing from the component, so it stands outside it.
 */
import { TouchViewMode } from '@/config';
import { ML_EVENTS_PAGE_NAME } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { Icon24Menu } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { showNativeNavigationMenu } from '@/ui/native';
import { ScrollButton } from '@/ui/screen';
import { useViewStateFromPath } from '@/ui/view-state';
import { messages } from './messages';
import styles from './navigation-menu-button.module.css';

/**
 * A mode without an entry, such as WEEK, gives `undefined`; the button then has no title and takes
 * the general `aria-label` instead.
 */
const titles: Readonly<Record<string, string | undefined>> = {
  [TouchViewMode.AGENDA]: formatMessage(messages.agenda),
  [TouchViewMode.DAY]: formatMessage(messages.day),
  [TouchViewMode.YEAR]: formatMessage(messages.year),
  [TouchViewMode.ML_EVENTS]: ML_EVENTS_PAGE_NAME,
};

function openMenu(): void {
  getVexor().send('tblt_opn_nav');
  showNativeNavigationMenu();
}

/** A tablet's toolbar has no menu of the views: this button names the current one and asks for the native menu. */
export function NavigationMenuButton() {
  const title = titles[useViewStateFromPath().viewMode];
  return (
    <ScrollButton
      className={styles.button}
      title={title}
      aria-label={title ? undefined : formatMessage(messages.menu)}
      aria-haspopup="menu"
      before={<Icon24Menu />}
      onHandleClick={openMenu}
    />
  );
}
