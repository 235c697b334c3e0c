import { locationService } from '@/navigation';
import { setSidebarOpen } from '@/ui/state';

/** A calendar's settings are opened from the sidebar, so that is where the way back leads. */
export function goBackFromSettings(): void {
  setSidebarOpen(true);
  locationService.history.back();
}

export function goBackTwoSteps(): void {
  setSidebarOpen(true);
  locationService.history.go(-2);
}
