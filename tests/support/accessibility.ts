import AxeBuilder from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';

export async function findSeriousFaults(page: Page, part = 'body'): Promise<string[]> {
  // Half faded in, every text is too pale.
  await page.evaluate(() =>
    Promise.allSettled(
      document
        .getAnimations()
        .filter((animation) => animation.effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY)
        .map((animation) => animation.finished),
    ),
  );
  // Describing what has passed, and in a page of its own, would take longer than the check itself.
  const axe = new AxeBuilder({ page }).options({ resultTypes: ['violations'] }).setLegacyMode();
  const { violations } = await axe.include(part).analyze();
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map((node) => `${id}: ${node.html.slice(0, 200)}`));
}

export async function expectAccessible(page: Page, part?: string): Promise<void> {
  expect(await findSeriousFaults(page, part)).toEqual([]);
}
