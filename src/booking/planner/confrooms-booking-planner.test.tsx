import { fireEvent, render, screen } from '@testing-library/react';
import axios from 'axios';
import { expect, it, vi } from 'vitest';
import { createBookingRequests } from '../api/create-booking-requests';
import { createHttpClient } from '../api/create-http-client';
import { ConfroomsBookingPlanner } from './confrooms-booking-planner';

function serve(answer: (path: string, body: string) => unknown): void {
  axios.defaults.adapter = async (config) => {
    const data = JSON.stringify(answer(config.url ?? '', config.data));
    return { data, status: 200, statusText: '', headers: {}, config };
  };
}

it('asks for overlaps ten rooms at a time', async () => {
  const sizes: number[] = [];
  serve((_path, body) => {
    const ids: number[] = JSON.parse(body).confroom_ids;
    sizes.push(ids.length);
    return { overlaps: Object.fromEntries(ids.map((id) => [id, { confroom_id: id, status: 'free' }])) };
  });
  const ids = Array.from({ length: 21 }, (_each, index) => index + 1);
  const overlaps = await createBookingRequests(createHttpClient({})).fetchOverlapsInBatches(ids, {
    repeats: [],
  });
  expect(sizes).toEqual([10, 10, 1]);
  expect(Object.values(overlaps).map(({ confroomId }) => confroomId)).toEqual(ids);
});

it('asks for the offices again when their failure is reset', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  let offices: object[] | undefined;
  serve(() => ({ confrooms_enabled: true, offices, locations: [] }));
  const ignore = vi.fn();
  render(
    <ConfroomsBookingPlanner
      isOpen
      isPlannerOpen
      from={new Date()}
      to={new Date()}
      confrooms={[]}
      attendees={[]}
      fallback={({ resetError }) => (
        <button type="button" onClick={resetError}>
          Ещё раз
        </button>
      )}
      onFromChange={ignore}
      onToChange={ignore}
      onConfroomsChange={ignore}
      onConfroomsEnabledChange={ignore}
      onConfroomsEnabledFetchError={ignore}
      onConfroomsEnabledLoadingChange={ignore}
      onBookingsFetchSuccess={ignore}
      onBookingsFetchError={ignore}
      onBookingsLoadingChange={ignore}
      onOverlapsChange={ignore}
      onOverlapsFetchError={ignore}
      onOverlapsLoadingChange={ignore}
    />,
  );
  const retry = await screen.findByText('Ещё раз');
  offices = [{ id: 1, name: 'Башня' }];
  fireEvent.click(retry);
  expect(await screen.findAllByText('Башня')).not.toHaveLength(0);
});
