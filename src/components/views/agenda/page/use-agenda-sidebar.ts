import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { getAppSource, superappConfig } from '@/config';
import { getToday } from '@/config/user-time';
import { useLatestCallback } from '@/foundation/state/react';
import { locationService, routes } from '@/navigation';
import { useSidebarToggle } from '@/ui/native';
import { setSidebarOpen } from '@/ui/state';

/** The address of the calendars is the agenda with its sidebar open: once that closes, it is the agenda's again. */
export function useAgendaSidebar(autoOpenSidebar: boolean): void {
  const navigate = useNavigate();
  useEffect(() => {
    if (autoOpenSidebar) setSidebarOpen(true);
  }, [autoOpenSidebar]);

  const onClose = useLatestCallback(() => {
    if (!autoOpenSidebar || locationService.pathname !== routes.calendars.templatePath) return;
    void navigate(routes.agenda.getLocation(getToday(), superappConfig.SUPERAPP_THEME, getAppSource()));
  });
  useSidebarToggle({ onClose });
}
