import { useEffect, useState } from 'react';
import { useIsSidebarOpen } from '@/client/state';
import { lazyComponent } from '@/shell/lazy';

const SidebarPanel = lazyComponent(async () => (await import('./sidebar-panel')).SidebarPanel);

/** Soon after the first screen, so that the panel opens without a wait. */
const PRELOAD_DELAY_MS = 3000;

/** Keeps the panel out of the first screen's way. Once mounted it stays, and its groups stay as they were left. */
export function Sidebar() {
  const isOpen = useIsSidebarOpen();
  const [isNeeded, setIsNeeded] = useState(false);
  if (isOpen && !isNeeded) setIsNeeded(true);

  useEffect(() => {
    const timer = setTimeout(() => void SidebarPanel.preload(), PRELOAD_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  return isNeeded ? <SidebarPanel isOpen={isOpen} /> : null;
}
