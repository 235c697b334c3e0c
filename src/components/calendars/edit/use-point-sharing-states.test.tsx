import { renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { sharingCalendarState } from '@/client/state';
import { usePointSharingStates } from './use-point-sharing-states';

const withoutLink = (uid: string) => ({ uid, sharingToken: null, publicAccessToken: null });

it('a link just made survives a render, and does not pass to the next calendar', () => {
  const { rerender } = renderHook(usePointSharingStates, { initialProps: withoutLink('work') });
  sharingCalendarState.set(() => ({ sharedToken: 'fresh' }));

  rerender(withoutLink('work'));
  expect(sharingCalendarState.get()).toMatchObject({ uid: 'work', sharedToken: 'fresh' });

  rerender(withoutLink('home'));
  expect(sharingCalendarState.get()).toMatchObject({ uid: 'home', sharedToken: '' });
});
