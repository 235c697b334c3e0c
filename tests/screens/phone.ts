import type { Frame, FrameLocator, Locator, Page } from '@playwright/test';

/** For `test.use`: a window in which the phone stands beside its panel. */
export const desk = { viewport: { width: 1280, height: 940 }, isMobile: false };

/** The stand-in's phone, with the native toolbar, dialogs and pop-up web views around the calendar. */
export class Phone {
  readonly glass: Locator;
  readonly calendar: FrameLocator;
  /** The topmost pop-up web view. */
  readonly popup: FrameLocator;
  readonly popups: Locator;
  readonly toolbar: Locator;
  readonly alert: Locator;

  constructor(readonly page: Page) {
    this.glass = page.locator('.glass');
    this.calendar = page.frameLocator('iframe[name="calendar"]');
    this.popups = page.locator('iframe[name^="popup"]');
    this.popup = this.popups.last().contentFrame();
    this.toolbar = page.locator('.title-bar').last();
    this.alert = this.glass.getByRole('alertdialog');
  }

  /** Switches the phone on, and leads the calendar to a route such as "/inbox". */
  async open(route?: string): Promise<void> {
    await this.page.goto('/host/');
    await this.glass.waitFor();
    await this.glass.getByRole('status', { name: 'Загрузка' }).waitFor({ state: 'detached' });
    if (route) await this.goTo(route);
  }

  async goTo(route: string): Promise<void> {
    await this.getCalendarFrame().evaluate((hash) => {
      location.hash = hash;
    }, route);
  }

  /** Has the calendar open a web view of its own over itself, as for a form. */
  async openPopup(path: string): Promise<void> {
    await this.getCalendarFrame().evaluate(
      (route) => void window.hostView?.say('OpenPopup', location.origin + route),
      path,
    );
  }

  /** To run code in the calendar's page. */
  getCalendarFrame(): Frame {
    const frame = this.page.frame('calendar');
    if (!frame) throw new Error('The phone is off');
    return frame;
  }

  /** Taps an item of the native side menu. */
  async chooseInMenu(title: string): Promise<void> {
    await this.toolbar.getByRole('button', { name: 'Вид', exact: true }).click();
    await this.glass.getByRole('navigation', { name: 'Вид' }).getByRole('button', { name: title }).click();
  }

  async pressBack(): Promise<void> {
    await this.page.locator('.system-bar').getByRole('button', { name: 'Назад' }).click();
  }

  /** The calendar's own width in px; the phone's body lies around it. */
  async setWidth(width: number): Promise<void> {
    await this.page.addStyleTag({ content: `.phone { width: ${width + 18}px !important }` });
  }
}
