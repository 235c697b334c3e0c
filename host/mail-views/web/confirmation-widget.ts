/*
 * Draws the confirmation into the container it is given and returns a promise that the person
 * settles with a button. Confirming resolves it; the other three reject it, with a string for
 * cancelling and closing and with an object for a failed service. Only the first press counts, as
 * a promise settles once.
 */
import type { WidgetOptions } from '@/standalone/host-pages/confirmation';

/** In place of the outside widget: a button for each way in which a confirmation can end. */
export class Tovenka {
  constructor(private readonly options: WidgetOptions) {}

  confirmAction(token: string): Promise<void> {
    const { container, onResize } = this.options;
    if (window.mailViewSettings.isDark)
      document.documentElement.style.cssText = 'color: #eceef2; background: #19191a';
    container.style.cssText +=
      'display: grid; gap: 10px; margin-inline: auto; font: 16px/1.4 Roboto, sans-serif; text-align: center';
    container.innerHTML =
      '<h2 style="margin: 0">Это вы входите в почту?</h2><p style="margin: 0 0 12px; opacity: .7"></p>';
    // Appended as a text node, so markup in the token is shown and not parsed.
    container.lastElementChild?.append(`Запрос ${token}`);
    onResize({ width: '288px' });
    return new Promise((resolve, reject) => {
      const outcomes = {
        Подтвердить: () => resolve(),
        Отменить: () => reject('wendrel:cancel'),
        Закрыть: () => reject('wendrel:close'),
        'Сбой сервиса': () => reject({ code: 503 }),
      };
      // String keys keep the order in which they are written, so index 0 is the confirming button
      // and gets the filled colours.
      for (const [index, [title, end]] of Object.entries(outcomes).entries()) {
        const button = Object.assign(document.createElement('button'), { textContent: title, onclick: end });
        const colors =
          index === 0 ? 'color: #fff; background: #2a5fd0' : 'color: inherit; background: #8893a826';
        button.style.cssText = `height: 46px; border: 0; border-radius: 12px; font: inherit; ${colors}`;
        container.append(button);
      }
    });
  }
}
