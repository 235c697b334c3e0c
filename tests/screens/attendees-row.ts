/*
 * Finds the people picker of the event form and works it as a user would: by typing an address,
 * choosing a contact, pasting, or removing a chip. Chips and the input are looked up inside the
 * picker, while contacts, time slots and menus are looked up in the whole page or frame.
 */
import type { FrameLocator, Locator, Page } from '@playwright/test';

/** The people of the event form: the picker, its header and the offered times. */
export class AttendeesRow {
  readonly picker: Locator;
  readonly input: Locator;
  readonly chips: Locator;
  readonly options: Locator;
  readonly add: Locator;
  readonly more: Locator;
  readonly slots: Locator;

  constructor(private readonly root: Page | FrameLocator) {
    this.picker = root.getByRole('group', { name: 'Участники' });
    this.input = this.picker.getByRole('combobox');
    this.chips = this.picker.getByRole('listitem');
    this.options = root.getByRole('listbox', { name: 'Контакты' }).getByRole('option');
    this.add = this.picker.getByRole('button', { name: 'Добавить' });
    this.more = this.picker.getByRole('button', { name: /^Ещё/ });
    // One digit before the colon is enough, so both "9:30 — " and "13:00 — " match.
    this.slots = root.getByRole('button', { name: /\d:\d\d — / });
  }

  getChip(name: string): Locator {
    return this.chips.filter({ hasText: name });
  }

  async type(address: string): Promise<void> {
    await this.input.fill(address);
    await this.input.press('Enter');
  }

  async pick(text: string, option: string): Promise<void> {
    await this.input.fill(text);
    // Several contacts may contain the text, and a click on more than one match fails, so the
    // first is taken.
    await this.options.filter({ hasText: option }).first().click();
  }

  /** True when the browser would go on to insert the text. */
  async paste(text: string): Promise<boolean> {
    await this.input.focus();
    return this.input.evaluate((input, pasted) => {
      const clipboardData = new DataTransfer();
      clipboardData.setData('text/plain', pasted);
      // A made-up event inserts nothing itself; dispatchEvent returns false once a handler has
      // called preventDefault, which takes effect only because the event is cancelable.
      return input.dispatchEvent(
        new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
      );
    }, text);
  }

  async remove(name: string | RegExp): Promise<void> {
    await this.chips.filter({ hasText: name }).getByRole('button', { name: 'Удалить' }).click();
  }

  /**
   * The button and the dialog it opens are found by the same name.
   */
  async chooseFromMenu(menu: string, action: string | RegExp): Promise<void> {
    await this.root.getByRole('button', { name: menu }).click();
    await this.root.getByRole('dialog', { name: menu }).getByText(action).click();
  }
}
