/*
 * Shows the sidebar as a modal dialog with the calendars and the commands under them. `isOpen`
 * toggles the `hidden` attribute and the focus trap, so the content stays mounted while the panel
 * is closed. An effect moves the focus in, stops the page from scrolling, and undoes both on
 * closing or unmounting.
 */
import { useEffect, useRef } from 'react';
import { TOUCH_HEADER_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { FocusTrapArea, IconButton } from '@/kit';
import { Icon24Cancel } from '@/kit/icons';
import { TUTORIAL_TITLE } from '@/navigation';
import { setSidebarOpen } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { CalendarsPage } from './calendars-page';
import { messages } from './messages';
import { SidebarCommands } from './sidebar-commands';
import styles from './sidebar-panel.module.css';

const closeSidebar = () => setSidebarOpen(false);

export function SidebarPanel({ isOpen }: { isOpen: boolean }) {
  const panelRef = useRef<HTMLDivElement>(null);

  useEffect(() => {
    if (!isOpen) return;
    // Must be read before the focus moves to the panel, or the cleanup would return it to the
    // panel itself.
    const focused = document.activeElement;
    // Effects run after the commit, when `hidden` is already gone; a hidden element could not take
    // the focus.
    panelRef.current?.focus({ preventScroll: true });
    document.body.style.overflow = 'hidden';
    return () => {
      document.body.style.overflow = 'auto';
      if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
    };
  }, [isOpen]);

  // The trap's own `autoFocus` and `restoreFocus` are off because the effect above does both.
  return (
    <FocusTrapArea
      getRootRef={panelRef}
      disabled={!isOpen}
      autoFocus={false}
      restoreFocus={false}
      onClose={closeSidebar}
      role="dialog"
      aria-modal
      aria-label={TUTORIAL_TITLE}
      hidden={!isOpen}
      className={styles.panel}
      {...getTestIdProps('sidebar')}
    >
      {TOUCH_HEADER_ENABLED && <SidebarHeader />}
      <CalendarsPage />
      <SidebarCommands />
    </FocusTrapArea>
  );
}

/** Where no native title bar offers a way back. */
function SidebarHeader() {
  return (
    <div className={styles.header} {...getTestIdProps('touch-header')}>
      <IconButton
        label={formatMessage(messages.close)}
        onClick={closeSidebar}
        {...getTestIdProps('cross-button')}
      >
        <Icon24Cancel />
      </IconButton>
    </div>
  );
}
