/*
 * Checks the dialogs, alerts and calendar forms through the real provider, with only the dialogs'
 * contents replaced by a heading and an input. Each test renders the provider, drives its manager
 * through the returned runner, and then reads the headings on screen and the calls of the openers'
 * callbacks.
 */
import { act, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, it, vi } from 'vitest';
import type { ModalManager } from '@/ui/modals';
import { renderScreen } from '../../testing/render-screen';

// Vitest lifts this call above the imports, so the factory imports what it needs itself. Only the
// four dialogs listed here have content, so a test that opens another must add it.
vi.mock('./dialog-registry', async () => {
  const { lazyComponent } = await import('@/shell/lazy');
  const titled = (title: string) =>
    lazyComponent(async () => () => (
      <>
        <h2>{title}</h2>
        <input />
      </>
    ));
  return {
    dialogRegistry: {
      DROPDOWN_SHARE: titled('share'),
      show_again_popup: titled('again'),
      CLOUD_LICENSE: titled('licence'),
      edit_calendar_popup: titled('calendar'),
    },
  };
});

/**
 * Collects what the bridge is told on each "back": whether the app may be left. The stub pushes
 * into this same array, so it is emptied in place between tests.
 */
const answers: boolean[] = [];
const calendar = { uid: 'A', sharingToken: '' };

beforeEach(() => {
  answers.length = 0;
  vi.spyOn(console, 'info').mockReturnValue();
});

async function renderProvider() {
  let manager: ModalManager | null = null;
  vi.stubGlobal('CalendarJsBridge', { onBackPressed: (mayLeave: boolean) => answers.push(mayLeave) });
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  await renderScreen(async () => {
    const { useModalManager } = await import('@/ui/modals');
    const { ModalsProvider } = await import('./modals-provider');
    (await import('@/storage/bridge')).MailCoreBridge.get().initializeApp();
    function Page() {
      manager = useModalManager();
      return null;
    }
    return (
      <ModalsProvider>
        <Page />
      </ModalsProvider>
    );
  });
  // `act` lets the state changes and lazy loading settle before the test goes on. The result of
  // `work` is dropped, so a promise it returns is not awaited.
  return (work: (manager: ModalManager) => void) => act(async () => void (manager && work(manager)));
}

const findDialog = (name: string) => screen.findByRole('dialog', { name });
/**
 * Queries by role skip what is hidden, so a dialog that waits beneath another is not listed.
 */
const getTitles = () => screen.queryAllByRole('heading').map(({ textContent }) => textContent);

it('goes back through the dialogs that were opened, to the props they were given last', async () => {
  const run = await renderProvider();
  const [stale, fresh, onClose] = [vi.fn(), vi.fn(), vi.fn()];
  await run(({ showModal }) => {
    showModal('DROPDOWN_SHARE', { ...calendar, onShow: stale });
    showModal('CLOUD_LICENSE');
    showModal('DROPDOWN_SHARE', { ...calendar, onShow: fresh });
    showModal('show_again_popup', { uniqueKey: 'print', onClose });
  });
  await findDialog('again');
  await userEvent.click(screen.getByRole('button', { name: 'Закрыть' }));
  await findDialog('share');
  // Opening the share dialog again cuts the stack back to its old position, which drops the
  // licence and the stale props. `fresh` is called on that opening and again when the top dialog
  // closes, hence 2.
  expect([stale, fresh, onClose].map(({ mock }) => mock.calls.length)).toEqual([1, 2, 1]);

  await run(({ closeActiveModal }) => closeActiveModal());
  expect(getTitles()).toEqual([]);
});

it('keeps what was typed into a dialog while another one covers it', async () => {
  const run = await renderProvider();
  await run(({ showModal }) => showModal('DROPDOWN_SHARE', calendar));
  await findDialog('share');
  await userEvent.type(screen.getByRole('textbox'), '45');
  await run(({ showModal }) => showModal('CLOUD_LICENSE'));
  await findDialog('licence');
  await run(({ closeActiveModal }) => closeActiveModal());
  await findDialog('share');
  // The covered dialog stays mounted in a hidden `Activity`; if it were unmounted, the input would
  // come back empty.
  expect(screen.getByRole('textbox')).toHaveProperty('value', '45');
});

it('"back" closes one thing at a time from the top, tells its opener, and only then leaves', async () => {
  const run = await renderProvider();
  const closed: string[] = [];
  await run(({ showModal }) =>
    showModal('show_again_popup', { uniqueKey: 'print', onClose: () => closed.push('dialog') }),
  );
  await findDialog('again');
  await run(({ showPopout }) =>
    showPopout('KESTO_ALERT', { header: 'sure?', onClose: () => closed.push('alert') }),
  );

  const seen = [];
  for (let press = 0; press < 3; press += 1) {
    await act(async () => void window.ExternalRouter?.BackPressed?.());
    seen.push(getTitles());
  }
  // The first press closes the alert and uncovers the dialog, the second closes the dialog, and
  // the third finds nothing open, so only that one answers `true`.
  expect(seen).toEqual([['again'], [], []]);
  expect(closed).toEqual(['alert', 'dialog']);
  expect(answers).toEqual([false, false, true]);
});

it('an alert that takes the place of another tells its opener, once', async () => {
  const run = await renderProvider();
  const [first, second] = [vi.fn(), vi.fn()];
  await run(({ showPopout }) => showPopout('KESTO_ALERT', { header: 'save?', onClose: first }));
  await run(({ showPopout }) => showPopout('KESTO_ALERT', { header: 'leave?', onClose: second }));
  expect(getTitles()).toEqual(['leave?']);
  expect(first).toHaveBeenCalledOnce();
  await userEvent.click(screen.getByRole('button', { name: 'закрыть' }));
  expect(getTitles()).toEqual([]);
  // The first opener was told when its alert was replaced; closing the second must not tell it
  // again.
  expect([first, second].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

it('Escape closes a calendar form only when nothing else is open, and a licence closes without a word', async () => {
  const run = await renderProvider();
  const [onFormClose, onLicenceClose] = [vi.fn(), vi.fn()];
  await run(({ showAdditionalModal }) =>
    showAdditionalModal('edit_calendar_popup', { uid: 'A', onClose: onFormClose }),
  );
  // The name comes from the frame's `label`, not from the heading, which reads "calendar" here.
  await findDialog('Настройки календаря');
  await run(({ showModal }) => showModal('CLOUD_LICENSE', { onClose: onLicenceClose, onConfirm: vi.fn() }));
  await findDialog('licence');

  // The licence is in the main stack, so the first Escape leaves the form alone; the second finds
  // that stack empty and closes the form. The licence's frame has `closesSilently`, so its
  // `onClose` is not called.
  await userEvent.keyboard('{Escape}');
  expect(getTitles()).toEqual(['calendar']);
  await userEvent.keyboard('{Escape}');
  expect(getTitles()).toEqual([]);
  expect(onFormClose).toHaveBeenCalledOnce();
  expect(onLicenceClose).not.toHaveBeenCalled();
});

it('the sidebar takes the place of open dialogs and of a question, whose opener hears of it', async () => {
  const run = await renderProvider();
  const onClose = vi.fn();
  await run(({ showModal }) => showModal('DROPDOWN_SHARE', calendar));
  await findDialog('share');
  await run(({ showPopout }) => showPopout('KESTO_ALERT', { header: 'leave?', onClose }));
  expect(getTitles()).toContain('leave?');
  const { setSidebarOpen } = await import('@/ui/state');
  // Opening the sidebar must clear the dialog and the alert at once, and still count as a
  // dismissal for the alert's opener.
  await run(() => setSidebarOpen(true));
  expect(getTitles()).toEqual([]);
  expect(onClose).toHaveBeenCalledOnce();
});
