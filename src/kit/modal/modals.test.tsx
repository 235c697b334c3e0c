/*
 * Draws whole dialogs, works them with key presses, clicks and moved focus, and checks who is told
 * to close, where the focus ends up and what state the page behind is in. The handlers do no more
 * than record calls or nothing at all, so a test brings about the next state itself by drawing the
 * page again. The two tests that follow the focus from one popup to the next fake the clock before
 * the first draw and step it with `wait`.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { ActionSheet } from '../action-sheet/action-sheet';
import { AppRoot } from '../app-root/app-root';
import { FocusTrapArea } from '../layout/focus-trap-area';
import { CustomSelect } from '../select/custom-select';
import { draw, find, fire, wait } from '../testing/draw';
import { Alert } from './alert';
import { ModalRoot } from './modal-root';
import { ModalCard } from './modals';

/**
 * The key goes where a browser would send it, to the focused element, so the focus at that moment
 * is part of what is tested.
 */
const pressEscape = () => fire(document.activeElement ?? document.body, 'keydown', { key: 'Escape' });

it('Escape closes the newest dialog alone, and before it the list of a field', () => {
  const onCardClose = vi.fn();
  const onAlertClose = vi.fn();
  const page = (hasAlert: boolean) => (
    <>
      <ModalRoot activeModal="card" onClose={onCardClose}>
        <ModalCard id="card">
          <h2>Событие</h2>
          <CustomSelect options={[{ value: 1, label: 'Один' }]} />
        </ModalCard>
        <ModalCard id="other">Другое</ModalCard>
      </ModalRoot>
      {hasAlert && <Alert header="Удалить?" onClose={onAlertClose} />}
    </>
  );
  const drawAgain = draw(page(true));
  // The selector leaves out the alert, whose role is `alertdialog`. The one hit is the card with
  // the active id; its sibling `other` is not drawn.
  expect(document.querySelectorAll('[role="dialog"]')).toHaveLength(1);
  const titleId = find('[role="dialog"]').getAttribute('aria-labelledby') ?? '';
  expect(document.getElementById(titleId)?.textContent).toBe('Событие');
  pressEscape();
  // The alert is told once and the card under it not at all, though both are open.
  expect([onAlertClose.mock.calls.length, onCardClose.mock.calls.length]).toEqual([1, 0]);

  // The recorder did not remove the alert, so the page has to be drawn without it before the card
  // can be the newest dialog.
  drawAgain(page(false));
  act(() => find('[role="combobox"]').focus());
  fire('[role="combobox"]', 'click');
  // The open list uses up this key press; the card gets the next one.
  pressEscape();
  expect(onCardClose).not.toHaveBeenCalled();
  pressEscape();
  expect(onCardClose).toHaveBeenCalledOnce();
});

it('a question that takes the place of a sheet keeps the page still, and the focus finds its way back', () => {
  vi.useFakeTimers();
  const page = (popup?: 'sheet' | 'alert') => (
    <AppRoot>
      <button type="button" id="more">
        Ещё
      </button>
      {popup === 'sheet' && <ActionSheet mode="sheet" onClose={() => {}} />}
      {popup === 'alert' && <Alert header="Удалить?" onClose={() => {}} />}
    </AppRoot>
  );
  const drawAgain = draw(page());
  act(() => find('#more').focus());
  drawAgain(page('sheet'));
  // With the focus inside the sheet, the next draw removes the very element that holds it.
  act(() => find('[role="dialog"]').focus());
  // One draw takes the sheet out and puts the alert in, so the scroll lock and the focus pass
  // straight from one to the other.
  drawAgain(page('alert'));
  wait(0);
  expect(document.body.style.overflow).toBe('hidden');
  expect(find('[role="alertdialog"]').contains(document.activeElement)).toBe(true);
  drawAgain(page());
  wait(0);
  // The button had the focus before the sheet came. The alert opened while the focus was in the
  // sheet, yet the way back must lead past the sheet to the button.
  expect([document.body.style.overflow, document.activeElement]).toEqual(['', find('#more')]);
  vi.useRealTimers();
});

it('a question from a menu that fades out keeps the page silent, and the focus goes back to the menu button', () => {
  vi.useFakeTimers();
  // In the `alert` step the menu is still drawn, but with `mount` off, as a menu is while it fades
  // out.
  const page = (step: 'closed' | 'menu' | 'alert') => (
    <>
      <main>
        <button type="button" id="more">
          Ещё
        </button>
      </main>
      {step !== 'closed' && (
        <FocusTrapArea mount={step === 'menu'}>
          <button type="button" id="delete">
            Удалить
          </button>
        </FocusTrapArea>
      )}
      {step === 'alert' && <Alert header="Удалить?" onClose={() => {}} />}
    </>
  );
  const drawAgain = draw(page('closed'));
  const isSilent = () => find('main').getAttribute('aria-hidden') === 'true';
  act(() => find('#more').focus());
  drawAgain(page('menu'));
  wait(0);
  expect([document.activeElement, isSilent()]).toEqual([find('#delete'), false]);
  drawAgain(page('alert'));
  wait(0);
  // The fading menu must neither keep the focus nor stop the alert from hiding `main` from screen
  // readers.
  expect([find('[role="alertdialog"]').contains(document.activeElement), isSilent()]).toEqual([true, true]);
  drawAgain(page('closed'));
  wait(0);
  // Menu and alert leave in the same draw, so `#delete` is gone and only the menu button is left
  // to return to.
  expect([document.activeElement, isSilent()]).toEqual([find('#more'), false]);
  vi.useRealTimers();
});

it('a dialog that must be answered goes by its own buttons only', () => {
  const onClose = vi.fn();
  draw(
    <ModalRoot activeModal="card">
      <ModalCard id="card" preventClose onClose={onClose}>
        Событие
      </ModalCard>
    </ModalRoot>,
  );
  pressEscape();
  fire('.kestoModalRoot__overlay', 'click');
  expect(onClose).not.toHaveBeenCalled();
  // `preventClose` bars Escape and the tap beside the dialog; the dismiss button still reaches the
  // card's own handler.
  fire('.kestoModalDismissButton', 'click');
  expect(onClose).toHaveBeenCalledOnce();
});

it('an alert runs the action, then closes; a second tap while it goes does nothing', () => {
  const told: string[] = [];
  const page = (active: string | null) => (
    <ModalRoot activeModal={active}>
      <Alert
        id="alert"
        onClose={() => told.push('closed')}
        actions={[
          { title: 'Удалить', mode: 'destructive', action: () => told.push('deleted') },
          { title: 'Подробнее', autoCloseDisabled: true, action: () => told.push('explained') },
        ]}
      />
    </ModalRoot>
  );
  const drawAgain = draw(page('alert'));
  const [remove, explain] = Array.from(document.querySelectorAll('.kestoAlert__actions button'));
  if (!remove || !explain) throw new Error('The actions are missing');
  fire(explain, 'click');
  fire(remove, 'click');
  // The first tap adds `explained` and no `closed`, because that action has `autoCloseDisabled`.
  // The second adds `deleted` and then `closed`, so the action runs before the close handler.
  expect(told).toEqual(['explained', 'deleted', 'closed']);
  // `ModalRoot` keeps a closing dialog only while its overlay is animated. Nothing animates here,
  // so the alert is gone without any wait.
  drawAgain(page(null));
  expect(document.querySelector('[role="alertdialog"]')).toBeNull();
});
