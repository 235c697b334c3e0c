/*
 * Checks with fake timers that scrolling shows the track and that a further scroll starts the
 * countdown anew. ResizeObserver is stubbed because ScrollTrack creates one on mounting.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { CustomScrollbar } from './custom-scrollbar';

it('shows its track from a scroll until a while after the last one', () => {
  vi.useFakeTimers();
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  onTestFinished(() => void vi.useRealTimers().unstubAllGlobals());
  render(
    <CustomScrollbar autoHideDelay={400} customTrackYProps={{ title: 'track' }}>
      text
    </CustomScrollbar>,
  );
  const getOpacityAfter = (ms: number) => {
    act(() => void vi.advanceTimersByTime(ms));
    return screen.getByTitle('track').style.opacity;
  };

  expect(getOpacityAfter(0)).toBe('0');
  fireEvent.scroll(screen.getByText('text'));
  expect(getOpacityAfter(450)).toBe('1');
  // Fading takes 100 ms to call the scrolling over and 400 ms of delay. This scroll restarts both,
  // so the track is still there after 450 ms and gone after 550.
  fireEvent.scroll(screen.getByText('text'));
  expect([getOpacityAfter(450), getOpacityAfter(100)]).toEqual(['1', '0']);
});
