/*
 * Follows one widget promo through the real storage code: it is shown, counted, closed and
 * remembered as closed. The modules are imported inside the render callback, and the stored record
 * is put in place before the card mounts.
 */
import { screen, waitFor } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { expect, it } from 'vitest';
import { renderScreen } from '@/shell/testing/render-screen';

it('stays while its show is counted, and leaves for good when closed', async () => {
  const content = {
    title: 'Виджет',
    description: 'На виду',
    submitBtnTitle: 'Добавить',
    imgUrl: 'widget.png',
  };
  // Replaced in the callback below, where the storage becomes available.
  let readStored = async (): Promise<unknown> => undefined;
  await renderScreen(async () => {
    const storage = await (await import('@/storage/key-value')).getKeyValueStorage();
    // The older form: the widget's record alone.
    await storage.setItem('promo_widget_info', '{"shownCounter":1}');
    readStored = async () => JSON.parse((await storage.getItem('promo_widget_info')) ?? '');
    const { nativePromoState } = await import('@/engagement/promo-cards');
    nativePromoState.set(() => ({
      promoConfig: [
        { type: 'superapp_widget', enable: true, show_max_count: 5, showTimeout: 0, default: content },
      ],
    }));
    const { PromoCardContainer } = await import('./promo-card-container');
    return <PromoCardContainer />;
  });

  // Mounting raises the count from 1 to 2, and the single record has become a list. The write is
  // asynchronous, hence the waiting.
  await waitFor(async () => expect(await readStored()).toMatchObject([{ shownCounter: 2, isVisible: true }]));
  await userEvent.click(screen.getByRole('button', { name: 'Закрыть' }));
  expect(screen.queryByText('Виджет')).toBeNull();
  // Closing changes the visibility and must keep the count of 2.
  await waitFor(async () =>
    expect(await readStored()).toMatchObject([{ shownCounter: 2, isVisible: false }]),
  );
});
