import { useState } from 'react';
import { SidebarPanel } from './sidebar-panel';
import { useSidebarStatistics } from './use-sidebar-statistics';

/** Counts whether it is opened or not. Once drawn the panel stays, and its groups stay as they were left. */
export function LoadedSidebar({ isOpen }: { isOpen: boolean }) {
  const [wasOpened, setWasOpened] = useState(false);
  if (isOpen && !wasOpened) setWasOpened(true);
  useSidebarStatistics();

  return wasOpened ? <SidebarPanel isOpen={isOpen} /> : null;
}
