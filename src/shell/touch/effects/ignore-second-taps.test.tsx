import { act, render } from '@testing-library/react';
import { MemoryRouter, useNavigate } from 'react-router';
import { expect, it, vi } from 'vitest';
import { VisitProvider } from '@/navigation';
import { ignoreSecondTaps } from './ignore-second-taps';

it('a second tap does not press what the page of the first has under the finger', () => {
  let open: ReturnType<typeof useNavigate> | undefined;
  function Page() {
    open = useNavigate();
    return null;
  }
  render(
    <MemoryRouter initialEntries={['/agenda/2027-03-17']}>
      <VisitProvider>
        <Page />
      </VisitProvider>
    </MemoryRouter>,
  );
  ignoreSecondTaps();
  const onClick = vi.fn();
  document.body.addEventListener('click', onClick);
  const isHeard = (time: number, clientY: number, detail = 1) => {
    onClick.mockClear();
    const event = new MouseEvent('click', { bubbles: true, clientY, detail });
    Object.defineProperty(event, 'timeStamp', { value: time });
    document.body.dispatchEvent(event);
    return onClick.mock.calls.length === 1;
  };

  expect([isHeard(1000, 800), isHeard(1200, 800)]).toEqual([true, true]);
  act(() => void open?.('/edit'));
  expect([isHeard(1400, 805), isHeard(1400, 0, 0), isHeard(1800, 805)]).toEqual([false, true, true]);
  act(() => void open?.('/inbox'));
  expect(isHeard(2000, 700)).toBe(true);
  // Led on by something else than the tap.
  act(() => void open?.('/edit'));
  act(() => void open?.('/settings'));
  expect(isHeard(2200, 700)).toBe(true);
});
