/*
 * Keeps one title in a global state that starts as EMPTY_PAGE_TITLE. The action does not touch the
 * state itself: the listener at the bottom writes the title once the action is fulfilled.
 */
import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { EMPTY_PAGE_TITLE } from '@/navigation';

export const touchEditTitleState = createGlobalState<{ theTitle: string }>('calendar/touchEditTitle', {
  theTitle: EMPTY_PAGE_TITLE,
});

export const selectTouchEditTitle = createGlobalStateSelector(touchEditTitleState, (state) => state.theTitle);

export const setTouchEditTitle = createGlobalAction('calendar/setTouchEditTitle', (title: string) => ({
  title,
}));

// An empty string is stored as it is; the placeholder serves as the initial value and does not
// come back here.
touchEditTitleState.on(setTouchEditTitle.fulfilled, ({ payload }) => {
  touchEditTitleState.set(() => ({ theTitle: payload.title }));
});
