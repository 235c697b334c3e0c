import { useSteering } from '@/ui/modals';
import { type NativeRoute, useBackPress, useNativeToolbarLayout, useSidebarToggle } from '@/ui/native';
import { goBackFromSettings } from './settings-navigation';

/** The native toolbar and back button of the screens that set up calendars. */
export function useCalendarsPageShell(route: NativeRoute, onBack = goBackFromSettings): void {
  useSidebarToggle();
  useNativeToolbarLayout(route);
  const steer = useSteering();
  useBackPress(false, () => steer(onBack));
}
