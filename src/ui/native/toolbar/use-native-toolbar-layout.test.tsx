/*
 * Runs the layout hook in a memory router and checks the messages it sends over the bridge.
 * `showScreen` loads the modules under the wanted flags, spies on `onLayoutChange` and renders the
 * hook; the tests then read the last layout sent and tap its items through the functions
 * registered on `ExternalRouter`. That covers the whole round trip, from a described action back
 * to its effect.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import type { NativeRoute } from './native-routes';

/**
 * `vi.mock` is moved above the imports, so the object its factory uses has to be created by
 * `vi.hoisted`.
 */
const storage = vi.hoisted(() => ({ setItem: vi.fn() }));
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

type Routes = typeof import('./native-routes');

async function showScreen(getRoute: (routes: Routes) => NativeRoute | undefined, flags = {}, appConfig = {}) {
  // The testing library and the router are imported in the same callback as the hook, so that all
  // of them come from one load.
  const [routes, { useNativeToolbarLayout }, state, { MailCoreBridge }, library, router] =
    await loadWithFlags(
      flags,
      () =>
        Promise.all([
          import('./native-routes'),
          import('./use-native-toolbar-layout'),
          import('@/ui/state'),
          import('@/storage/bridge'),
          import('@testing-library/react'),
          import('react-router'),
        ]),
      { appConfig },
    );
  vi.stubGlobal('ExternalRouter', {});
  const sent = vi.spyOn(MailCoreBridge.get(), 'onLayoutChange').mockReturnValue();
  const route = getRoute(routes);
  const { result, unmount } = library.renderHook(
    () => {
      useNativeToolbarLayout(route);
      return router.useLocation().pathname;
    },
    { wrapper: (props) => <router.MemoryRouter initialEntries={['/year/2027/3/17']} {...props} /> },
  );
  // Reads the latest message afresh at each call, since every change sends another one. If nothing
  // was sent, the layout is undefined.
  const getLayout = () => JSON.parse(sent.mock.lastCall?.[0] ?? '{}').layout;
  // Plays the native side: "remoteLayoutHandler16()" loses its brackets and is looked up as a
  // property. A name that is not registered does nothing, so a test must check the effect of the
  // tap.
  const tap = ({ action }: { action: { value: string } }) =>
    library.act(async () => globalThis.ExternalRouter?.[action.value.replace('()', '')]?.());
  return { ...state, sent, result, unmount, getLayout, tap };
}

afterEach(() => void vi.unstubAllGlobals());

it("numbers a screen's handlers after the menu's, and lends the bar to the sidebar", async () => {
  const toggle = vi.fn();
  const { getLayout, tap, setSidebarOpen, unmount } = await showScreen(
    (routes) =>
      new routes.CustomLabelNativeRoute({ title: 'Март', handlers: { TOGGLE_MINI_CALENDAR: toggle } }),
  );
  // The screen's own handler takes the number after those of the shared table, so an entry added
  // there shifts this expectation.
  expect(getLayout().top_bar.title_item.action.value).toBe('remoteLayoutHandler16()');
  await tap(getLayout().top_bar.title_item);
  expect(toggle).toHaveBeenCalledOnce();

  setSidebarOpen(true);
  // Read without waiting: the atom's subscriber has to publish synchronously.
  expect(getLayout().top_bar).toMatchObject({
    navigation_item: { button_type: 'back' },
    title_item: { title: 'Настройка календарей' },
  });
  setSidebarOpen(false);
  expect(getLayout().top_bar.title_item.title).toBe('Март');
  unmount();
  expect(globalThis.ExternalRouter).not.toHaveProperty('SetSelectedDate');
});

it('marks the current view, keeps the badge up to date, and switches views although the storage fails', async () => {
  const { getLayout, tap, result, inboxCountAtom } = await showScreen(
    (routes) => new routes.TitledNativeRoute('year'),
    {
      'updates-page-enabled': true,
    },
  );
  inboxCountAtom(3);
  const [views, pages] = getLayout().navigation_menu.sections;
  expect(views.items[views.selected].title).toBe('Год');
  expect(pages.items).toMatchObject([{ title: 'Обновления', badge: '3' }, { title: 'Календари' }]);

  // Fails the write of the view mode once. The handler shows the view on rejection too, so the
  // path still changes from year to day and keeps its date.
  storage.setItem.mockRejectedValueOnce(new Error('full'));
  await tap(views.items[0]);
  expect(result.current).toBe('/day/2027/3/17');
});

it.each([
  ['portal', ['title_item', 'action_items']],
  ['stand-alone', ['navigation_item', 'title_item', 'action_items']],
  ['other', []],
])('builds the drop-down of views for the open mode "%s"', async (mode, parts) => {
  const { getLayout } = await showScreen(
    (routes) => new routes.ViewMenuNativeRoute('day'),
    {},
    { 'app-mode': mode },
  );
  expect(Object.keys(getLayout()?.top_bar ?? {})).toEqual(parts);
});

it('sends nothing without a route, and leaves the native side nothing to stumble over', async () => {
  const { sent } = await showScreen(() => undefined);
  expect(sent).not.toHaveBeenCalled();
  // Even without a route the numbered names exist as stubs, so a call from the native side finds a
  // function.
  expect(globalThis.ExternalRouter?.remoteLayoutHandler49).toBeTypeOf('function');
});
