/*
 * Mounts two screens on one root and calls the handlers found on window.ExternalRouter as the
 * native side would. All that is heard goes into one list, compared at the end, so a wrong order
 * or an extra call fails too.
 */
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import type { BridgeInEvent } from '../bridge-events';
import { useBridgeSubscription } from './use-bridge-subscription';

function Screen({ type, onMessage }: { type: BridgeInEvent; onMessage: (payload: unknown) => void }) {
  useBridgeSubscription(type, onMessage);
  return null;
}

it('calls the latest callback of every mounted screen, for the type of now', () => {
  vi.spyOn(console, 'info').mockImplementation(() => undefined);
  window.CalendarJsBridge = {};
  const heard: unknown[] = [];
  const root = createRoot(document.createElement('div'));
  const show = (type: BridgeInEvent, name: string) =>
    act(() =>
      root.render(
        <>
          <Screen type={type} onMessage={(payload) => heard.push([name, payload])} />
          <Screen type="BackPressed" onMessage={() => heard.push('other')} />
        </>,
      ),
    );
  const say = (type: string, payload?: unknown) => window.ExternalRouter?.[type]?.(payload as never);

  show('Poll', 'first');
  show('Poll', 'second');
  say('Poll', 1);
  // The changed type makes the first screen subscribe anew, now behind the one that has heard
  // BackPressed from the start: hence 'other' before 'third', and nothing for Poll 2.
  show('BackPressed', 'third');
  say('Poll', 2);
  say('BackPressed');
  act(() => root.unmount());
  say('BackPressed');
  expect(heard).toEqual([['second', 1], 'other', ['third', undefined]]);
});
