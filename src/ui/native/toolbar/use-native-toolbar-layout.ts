import { useDeferredValue, useEffect } from 'react';
import { MailCoreBridge } from '@/storage/bridge';
import { inboxCountAtom, sidebarOpenAtom } from '@/ui/state';
import { useViewStateFromPath } from '@/ui/view-state';
import { type NativeRoute, SIDEBAR_NATIVE_ROUTE } from './native-routes';
import { NativeToolbarLayout } from './native-toolbar-layout';
import { VIEW_MODE_TOOLBAR_TITLES } from './toolbar-assets';
import { useToolbarHandlers } from './use-toolbar-handlers';

/** Has the native side draw the screen's title bar and the menu. Without a route, as while loading, nothing is sent. */
export function useNativeToolbarLayout(route?: NativeRoute | null): void {
  const handlers = useToolbarHandlers();
  const { viewDate: shownDate, viewMode } = useViewStateFromPath();
  // A layout is a large message: the page shows its next date first.
  const viewDate = useDeferredValue(shownDate);

  useEffect(() => {
    if (!route) {
      NativeToolbarLayout.registerStubHandlers();
      return;
    }
    let toolbar: NativeToolbarLayout | undefined;
    const publish = () => {
      const badge = inboxCountAtom.get()?.toString();
      toolbar?.destroy();
      toolbar = new NativeToolbarLayout(sidebarOpenAtom.get() ? SIDEBAR_NATIVE_ROUTE : route, {
        selectedTitle: VIEW_MODE_TOOLBAR_TITLES[viewMode],
        handlers,
        date: viewDate,
        inboxBadge: badge,
        updatesBadge: badge,
      });
      MailCoreBridge.get().onLayoutChange(toolbar.layout);
    };
    publish();
    // Followed here, so that a whole screen is not drawn again for a badge.
    const subscriptions = [sidebarOpenAtom.subscribe(publish), inboxCountAtom.subscribe(publish)];
    return () => {
      for (const unsubscribe of subscriptions) unsubscribe();
      toolbar?.destroy();
    };
  }, [route, handlers, viewDate, viewMode]);
}
