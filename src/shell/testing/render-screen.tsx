import type { ApolloClient } from '@apollo/client';
import type { RenderResult } from '@testing-library/react';
import type { ReactNode } from 'react';
import { onTestFinished, vi } from 'vitest';
import { loadWithFlags, type PageSetup } from '@/config/testing/load-with-flags';

interface ScreenSetup extends PageSetup {
  flags?: Record<string, unknown>;
  route?: string;
  theme?: 'light' | 'dark';
  /** For a screen that asks the calendar API. */
  client?: ApolloClient<object>;
}

/**
 * Draws a screen in a unit test, in the frame that the app gives it. Flags are read when modules load, so `draw`
 * imports what it draws:
 *
 *     await renderScreen(async () => {
 *       const { TitleField } = await import('./title-field');
 *       return <TitleField />;
 *     }, { flags: { 'emoji-dropdown': true }, theme: 'dark' });
 */
export function renderScreen(draw: () => Promise<ReactNode>, setup: ScreenSetup = {}): Promise<RenderResult> {
  const { flags = {}, route = '/', theme = 'light', client, ...page } = setup;
  onTestFinished(() => void vi.unstubAllGlobals());
  const render = async () => {
    const [library, { ApolloProvider }, { MemoryRouter }, { AdaptivityProvider, AppRoot, ConfigProvider }] =
      await Promise.all([
        import('@testing-library/react'),
        import('@apollo/client'),
        import('react-router'),
        import('@/kit'),
      ]);
    const screen = await draw();
    onTestFinished(library.cleanup);
    return library.render(
      <MemoryRouter initialEntries={[route]}>
        <ConfigProvider platform="android" locale="ru" appearance={theme}>
          <AdaptivityProvider sizeX="regular" sizeY="regular" hasPointer={false}>
            <AppRoot mode="partial">
              {client ? <ApolloProvider client={client}>{screen}</ApolloProvider> : screen}
            </AppRoot>
          </AdaptivityProvider>
        </ConfigProvider>
      </MemoryRouter>,
    );
  };
  return loadWithFlags(flags, render, { ...page, appConfig: { theme, ...page.appConfig } });
}
