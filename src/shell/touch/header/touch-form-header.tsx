/*
 * Draws a header row with one button that leaves the page and, where there is one, a title. The
 * path, the edit title from the global state and, on the public calendars page alone, the catalog
 * state together decide what the row shows and what closing does.
 */
import { useLocation } from 'react-router';
import { formatMessage } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { IconButton, Title } from '@/kit';
import { Icon24ArrowLeft, Icon24Cancel } from '@/kit/icons';
import { locationService } from '@/navigation';
import { useSteering } from '@/ui/modals';
import { useCloseEventForm } from '@/ui/screen';
import { selectTouchEditTitle } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { touchPageRegistry } from '../page-registry';
import { type CatalogState, type FormHeaderInfo, getFormHeaderInfo } from './form-header-info';
import styles from './header.module.css';
import { messages } from './messages';
import { TOUCH_HEADER_TEST_IDS } from './test-ids';

/** The title and the way out of a form or a side page, where the native app draws no toolbar. */
export function TouchFormHeader() {
  const { pathname } = useLocation();
  const { CatalogStateReader } = touchPageRegistry;
  // The reader hands its state to a render function, so the catalog page takes a branch of its
  // own; elsewhere `catalog` stays undefined.
  if (!locationService.isPublicCalendarsPage(pathname)) return <HeaderRow />;
  return <CatalogStateReader>{(catalog) => <HeaderRow catalog={catalog} />}</CatalogStateReader>;
}

function useTouchFormHeaderInfo(catalog?: CatalogState): FormHeaderInfo {
  const { pathname } = useLocation();
  return getFormHeaderInfo(pathname, useGlobalStateSelector(selectTouchEditTitle), catalog);
}

function HeaderRow({ catalog }: { catalog?: CatalogState }) {
  const { title, needToggleSidebar, isCrossButton, extendedCloseForm } = useTouchFormHeaderInfo(catalog);
  const closeForm = useCloseEventForm({ needToggleSidebar });
  const steer = useSteering();
  // Both steps run inside `steer`, the general close first; `extendedCloseForm` is optional and
  // adds to it without replacing it.
  const close = () =>
    steer(() => {
      closeForm();
      extendedCloseForm?.();
    });
  // `isCrossButton` picks the label, the test id and the icon alike, so the three must change
  // together. An empty title leaves out the heading.
  return (
    <header className={styles.header} {...getTestIdProps(TOUCH_HEADER_TEST_IDS.header)}>
      <IconButton
        label={formatMessage(isCrossButton ? messages.close : messages.back)}
        onClick={close}
        {...getTestIdProps(TOUCH_HEADER_TEST_IDS[isCrossButton ? 'crossButton' : 'backButton'])}
      >
        {isCrossButton ? <Icon24Cancel /> : <Icon24ArrowLeft />}
      </IconButton>
      {title && (
        <Title level="2" Component="h1" className={styles.title} {...getTestIdProps(`title-${title}`)}>
          {title}
        </Title>
      )}
    </header>
  );
}
