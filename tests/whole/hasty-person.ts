import type { ElementHandle, Page } from '@playwright/test';
import { PATIENCE_MS } from '../support/patience';
import type { PageClock } from './page-clock';

/** One thing that a person does to a screen; the control is known by what it says of itself. */
export interface Step {
  act: 'type' | 'tick' | 'choose' | 'press';
  control: string;
}

interface Sight {
  /** The controls of the topmost layer, by their place in the document. */
  controls: Step[];
  isList: boolean;
}

const LINK = 'https://calendars.korvalo.example/timetable.ics';

/** Runs in the page, so it uses nothing from outside itself. With a step it gives the control that is meant. */
function look(step?: Step): Sight | Element | null {
  const isShown = (element: Element) => element.checkVisibility({ visibilityProperty: true });
  const layers = [...document.querySelectorAll('[role=dialog], [role=alertdialog]')].filter(isShown);
  const top = layers.at(-1) ?? document.querySelector('main') ?? document.body;
  const getName = (element: Element) => {
    const title = document.getElementById(element.getAttribute('aria-labelledby') ?? '');
    const label = title ?? (element as HTMLInputElement).labels?.[0];
    const name =
      element.getAttribute('aria-label') || label?.textContent || element.getAttribute('placeholder');
    // "Да" of one row is not that of the next.
    const row = element.closest('li')?.textContent ?? '';
    return `${name || element.textContent} ${row.slice(0, 30)}`.trim().slice(0, 60);
  };
  const find = (act: Step['act'], selector: string) =>
    [...top.querySelectorAll(selector)].filter(isShown).map((element) => ({ act, element }));

  const texts = find(
    'type',
    'textarea, [contenteditable=true], input:is([type=text], [type=url], :not([type])):not([role=combobox])',
  );
  const ticks = find('tick', 'input[type=checkbox]').slice(0, 2);
  // In a form these stand as most people leave them.
  const lists = texts.length + ticks.length > 0 ? [] : find('choose', '[role=combobox]');
  const main = find('press', 'button[class*=mode-primary]').slice(-1);
  const others = find('press', 'button[class*=mode-secondary]').slice(0, 1);
  const isInReach = (element: Element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  const rest = find('press', 'button')
    .filter(({ element }) => isInReach(element))
    .slice(0, 1);
  const fields = [...texts, ...ticks, ...lists];
  const buttons = [main, others, fields.length > 0 ? [] : rest]
    .find((list) => list.length > 0)
    // An answer that stands is not given again.
    ?.filter(({ element }) => element.getAttribute('aria-pressed') !== 'true');

  const counts = new Map<string, number>();
  const controls = [...fields, ...(buttons ?? [])].map(({ act, element }) => {
    const name = getName(element);
    const count = (counts.get(name) ?? 0) + 1;
    counts.set(name, count);
    return { act, element, control: count > 1 ? `${name} ${count}` : name };
  });
  if (step) {
    const meant = controls.find(({ act, control }) => act === step.act && control === step.control)?.element;
    return meant?.matches(':not(:disabled, [aria-disabled=true])') ? meant : null;
  }
  return {
    controls: controls.map(({ act, control }) => ({ act, control })),
    isList: layers.length === 0 && /^#\/(agenda|day|week|year|inbox|updates)/.test(location.hash),
  };
}

/** Uses any screen without knowing it: types, ticks, and presses the button that stands out. */
export class HastyPerson {
  /** What was done, in its order. */
  readonly steps: Step[] = [];

  constructor(
    private readonly page: Page,
    private readonly clock: PageClock,
  ) {}

  /** Finds out what the screen offers, and does it. */
  async explore(): Promise<void> {
    for (let round = 0; round < 4; round++) {
      await this.clock.pass(3000);
      const sight = (await this.page.evaluate(look, undefined)) as Sight;
      // What a form leads back to is another screen.
      if (round > 0 && sight.isList) return;
      const isKnown = (step: Step) =>
        this.steps.some(({ act, control }) => act === step.act && control === step.control);
      const steps = sight.controls.filter((step) => !isKnown(step));
      for (const step of steps) {
        await this.hesitate();
        if (await this.clock.until(() => this.perform(step), this.clock.nowMs + 1000)) this.steps.push(step);
      }
      if (!steps.some(({ act }) => act === 'press')) return;
    }
  }

  /** Two taps on one place within an instant count as one. */
  hesitate(): Promise<void> {
    return this.clock.pass(500);
  }

  /** Does it if the screen lets them. */
  async perform(step: Step): Promise<boolean> {
    const control = await this.page.evaluateHandle(look, step).catch(() => undefined);
    const element = control?.asElement() as ElementHandle<HTMLElement> | null | undefined;
    return element ? this.use(element, step).then(...isDone) : false;
  }

  /** "Повторить" or, where nothing offers that, the same button again. */
  async insist(last: Step | undefined): Promise<boolean> {
    const retry = this.page.getByRole('button', { name: /^(Повторить|Попробовать снова)$/ }).last();
    if (await retry.isVisible()) return retry.click({ timeout: PATIENCE_MS }).then(...isDone);
    // A list that could not be filled is opened anew.
    const isListOpen = await this.page.locator('[role=combobox][aria-expanded=true]').isVisible();
    if (isListOpen && !(await this.page.getByRole('option').first().isVisible())) {
      await this.page.keyboard.press('Escape');
      return true;
    }
    return (last?.act === 'press' || last?.act === 'choose') && this.perform(last);
  }

  private async use(element: ElementHandle<HTMLElement>, { act, control }: Step): Promise<void> {
    const limit = { timeout: PATIENCE_MS };
    if (act === 'type') {
      // A number will do for a salary and for a title.
      return element.fill(/ссылк/i.test(control) ? LINK : '70000', limit);
    }
    if (act !== 'choose') return element.click({ ...limit, force: act === 'tick' });
    const option = this.page.getByRole('option').nth(1);
    if (await option.isVisible()) return option.click(limit);
    if ((await element.getAttribute('aria-expanded')) !== 'true') await element.click(limit);
    throw new Error('There is nothing to choose yet');
  }
}

/** Tells whether a promise was kept. */
export const isDone = [() => true, () => false] as const;
