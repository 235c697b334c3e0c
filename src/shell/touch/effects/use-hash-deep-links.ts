import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { HASH_ROUTER_ENABLED, OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { listen } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import {
  convertHashToRouterPath,
  getShownVisit,
  hasUnsaved,
  isNativeFragment,
  keepPageOnEntry,
  openOutside,
  REACT_STATUS_URL_PARAM,
  toOwnPath,
} from '@/navigation';
import { useSteering } from '@/ui/modals';
import { setSidebarOpen } from '@/ui/state';
import { messages } from './messages';

/** The native app steers the open page by its fragment: "#/…", "#path=…" or "#url=…". */
export function useHashDeepLinks(): void {
  const navigate = useNavigate();
  const steer = useSteering();
  const follow = useLatestCallback(() => {
    if (!isNativeFragment()) return;
    const { hash } = window.location;
    const target =
      convertHashToRouterPath() ?? (hash.startsWith('#/') ? { path: toOwnPath(hash.slice(1)) } : null);
    keepPageOnEntry();
    const page = getShownVisit();
    // The page is not left by this step, which only drops the entry. The question also ends with the page.
    const back = () => void (page.isShown() && window.history.back());
    if (!target) back();
    // A step back to where the page once started, mostly with the sidebar open, is nobody's steering.
    else if (target.path === '/' && !hasUnsaved()) void navigate(target.path, { replace: true });
    else if (target.url === undefined) {
      // The invitation's own page gives the answer of a letter's link.
      const isAnswer = target.path.includes(`${REACT_STATUS_URL_PARAM}=`);
      const warning = isAnswer ? formatMessage(messages.answerWarning) : undefined;
      steer(() => void navigate(target.path, { replace: true }), back, warning);
    } else if (OPEN_IN_NEW_WEBVIEW_ENABLED) {
      // It opens above the page, which keeps what was typed.
      setSidebarOpen(false);
      openOutside(target.url);
      back();
    } else steer(() => openOutside(target.url), back);
  });

  useEffect(() => {
    if (!HASH_ROUTER_ENABLED) return undefined;
    follow();
    return listen(window, 'hashchange', follow);
  }, [follow]);
}
