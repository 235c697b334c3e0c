import { useEffect, useState } from 'react';
import { lazyComponent } from '@/shell/lazy';
import { useIsSidebarOpen } from '@/ui/state';

const LoadedSidebar = lazyComponent(async () => (await import('./loaded-sidebar')).LoadedSidebar);

/** Soon after the first screen, so that the panel opens without a wait. */
const PRELOAD_DELAY_MS = 3000;

/** Keeps the panel out of the first screen's way. */
export function Sidebar() {
  const isOpen = useIsSidebarOpen();
  const [isNeeded, setIsNeeded] = useState(false);
  if (isOpen && !isNeeded) setIsNeeded(true);

  useEffect(() => {
    async function mountAhead(): Promise<void> {
      await LoadedSidebar.preload();
      // Code that nobody has asked for yet must not take the screen down when it is missing.
      if (LoadedSidebar.getStatus() === 'loaded') setIsNeeded(true);
    }
    const timer = setTimeout(() => void mountAhead(), PRELOAD_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  return isNeeded ? <LoadedSidebar isOpen={isOpen} /> : null;
}
