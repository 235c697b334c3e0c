/*
 * Mounts the provider and checks what its consumers and the drafts store get to see. A consumer
 * inside the provider records each context value, and the tests act through the setters of the
 * newest one. The drafts store is shared by the whole module, so the last test also checks that
 * unmounting a form leaves it empty.
 */
import { act, render } from '@testing-library/react';
import { useContext, useLayoutEffect } from 'react';
import { MemoryRouter } from 'react-router';
import { expect, it, vi } from 'vitest';
import { type EventFormMode, type EventFormState, getDefaultEventFormState } from '@/components/form-model';
import { draftsState } from './drafts-state';
import { EventFormStateContext, type EventFormStateValue } from './event-form-state-context';
import { EventFormStateProvider } from './event-form-state-provider';

// Without this flag no form is tracked, and the last test would find no draft; the other constants
// keep their values.
vi.mock('@/config/constants', async (original) => ({
  ...(await original<object>()),
  DRAFT_EVENT_ENABLED: true,
}));

const blank = getDefaultEventFormState();
const event = { ...blank, title: 'Обед', calendar: { ...blank.calendar, uid: 'A' } };

function mount(mode: EventFormMode) {
  const seen: EventFormStateValue[] = [];
  const draw = (eventFormState: EventFormState) => (
    <MemoryRouter>
      <EventFormStateProvider mode={mode} initialState={{ eventFormState }}>
        <EventFormStateContext.Consumer>{(value) => void seen.push(value)}</EventFormStateContext.Consumer>
      </EventFormStateProvider>
    </MemoryRouter>
  );
  const { rerender, unmount } = render(draw(event));
  // Values differ from render to render, so a test must ask again after each action; one held from
  // before would show old flags.
  const form = () => seen.reduce((_older, newer) => newer);
  const retitle = () => act(() => form().setCurrentFormState((state) => ({ ...state, title: 'Ужин' })));
  return { form, retitle, unmount, receive: (state: EventFormState) => rerender(draw(state)) };
}

it('keeps the save button off until every reason has gone', () => {
  const { form } = mount('edit');
  act(() => form().setSubmitBlock('upload', true));
  act(() => form().setErrors({ title_limit: true }));
  act(() => form().setErrors({ title_limit: false }));
  // Lifts a block that was never set. The form is valid again by now, but the upload still holds
  // the button.
  act(() => form().setIsDisabled(false));
  expect(form()).toMatchObject({ isValid: true, isDisabled: true });
  act(() => form().setSubmitBlock('upload', false));
  expect(form().isDisabled).toBe(false);
});

it('keeps what a form fills in as it mounts', () => {
  const titles: string[] = [];
  function Filler() {
    const { currentFormState, setInitialFormState } = useContext(EventFormStateContext);
    // A child's layout effect runs before the provider's own effect, which must not take the first
    // event again over this title.
    useLayoutEffect(
      () => setInitialFormState((state) => ({ ...state, title: 'Ужин' })),
      [setInitialFormState],
    );
    titles.push(currentFormState.title);
    return null;
  }
  render(
    <MemoryRouter>
      <EventFormStateProvider mode="create" initialState={{ eventFormState: event }}>
        <Filler />
      </EventFormStateProvider>
    </MemoryRouter>,
  );
  expect(titles.at(-1)).toBe('Ужин');
});

it('offers a draft of a new event only, and only while its form is open', () => {
  mount('edit').retitle();
  expect(draftsState.get().isCreateEventFormChange).toBe(false);

  const { retitle, unmount } = mount('create');
  retitle();
  expect(draftsState.get().currentCreateFormState?.title).toBe('Ужин');
  unmount();
  expect(draftsState.get()).toMatchObject({ isCreateEventFormChange: false, currentCreateFormState: null });
});
