import { useEffect } from 'react';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { setSidebarOpen, sidebarOpenAtom } from '@/ui/state';
import { useBackButton } from './back-press';
import { createSharedListener } from './shared-listener';

export interface SidebarToggleOptions {
  enableToggle?: boolean;
  onOpen?: () => void;
  onClose?: () => void;
  /** A change of any of these calls `onOpen` or `onClose` again. */
  deps?: readonly unknown[];
}

// Shared, or a page and its frame would flip the sidebar twice.
const holdToggle = createSharedListener(() =>
  MailCoreBridge.get().subscribe(BRIDGE_IN_EVENTS.ToggleSidebar, () =>
    setSidebarOpen(!sidebarOpenAtom.get()),
  ),
);

/** Lets the native side open and close the sidebar while the screen is shown. */
export function useSidebarToggle({
  enableToggle = true,
  onOpen,
  onClose,
  deps = [],
}: SidebarToggleOptions = {}): void {
  useBackButton();
  useEffect(() => (enableToggle ? holdToggle() : undefined), [enableToggle]);

  useEffect(() => {
    const report = (isOpen: boolean) => (isOpen ? onOpen : onClose)?.();
    report(sidebarOpenAtom.get());
    return sidebarOpenAtom.subscribe(report);
  }, [onOpen, onClose, ...deps]);
}
