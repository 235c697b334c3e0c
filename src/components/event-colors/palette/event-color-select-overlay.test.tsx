/*
 * Renders the palette with and without the solid colours, then checks its size and what a press
 * reports.
 */
import { fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { renderScreen } from '@/shell/testing/render-screen';

it.each([
  [{}, 10, '216px'],
  [{ 'event-color-solid-tokens-enabled': true }, 30, '256px'],
])('with %j offers %i colours and tells which was pressed', async (flags, count, width) => {
  const onPick = vi.fn();
  await renderScreen(
    async () => {
      const { EventColorSelectOverlay } = await import('./event-color-select-overlay');
      return <EventColorSelectOverlay withDefaultColor activeCells={['G02']} handleClickOnColor={onPick} />;
    },
    { flags },
  );
  const swatches = screen.getAllByRole('button', { name: /Цвет \d+/ });
  // Cells take 32 + 8 px and the sides 8 px each: 5 * 40 + 16 = 216, and 6 * 40 + 16 = 256.
  expect([swatches.length, swatches[0]?.parentElement?.style.width]).toEqual([count, width]);

  for (const name of ['Цвет 1', 'Цвет 2', 'Цвет по умолчанию'])
    fireEvent.click(screen.getByRole('button', { name }));
  // The mouse event is cut off. G02 was active, so pressing it reports false.
  expect(onPick.mock.calls.map((call) => call.slice(1))).toEqual([['G01', true], ['G02', false], ['']]);
});
