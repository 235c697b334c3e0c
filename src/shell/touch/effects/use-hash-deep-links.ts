import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { setSidebarOpen } from '@/client/state';
import { HASH_ROUTER_ENABLED } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { convertHashToRouterPath, openOutside } from '@/navigation';

/** The native app steers the open page by fragments of its own, "#path=…" and "#url=…". */
export function useHashDeepLinks(): void {
  const navigate = useNavigate();
  const follow = useLatestCallback(() => {
    const target = convertHashToRouterPath();
    if (!target) return;
    setSidebarOpen(false);
    if (target.url !== undefined) {
      openOutside(target.url, { hasPageBefore: true });
      return;
    }
    // The router numbers only its own entries, and "back" would not know of the page before this one.
    if (!window.history.state) window.history.replaceState({ idx: 1 }, '');
    void navigate(target.path, { replace: true });
  });

  useEffect(() => {
    if (!HASH_ROUTER_ENABLED) return undefined;
    follow();
    window.addEventListener('hashchange', follow);
    return () => window.removeEventListener('hashchange', follow);
  }, [follow]);
}
