/*
 * Fills in and sends the calendar form, shares the calendar with people at one of two access
 * levels, and deletes it. The two groups of people are told apart by their accessible names.
 */
import type { FrameLocator, Locator, Page } from '@playwright/test';

type AccessGroup = 'Доступ к редактированию' | 'Только просмотр';

/** The form that creates, imports and edits a calendar. */
export class CalendarFormScreen {
  readonly title: Locator;

  constructor(private readonly root: Page | FrameLocator) {
    this.title = root.getByRole('textbox', { name: 'Придумайте название' });
  }

  /** Counted from 1. */
  color(number: number): Locator {
    return this.root.getByRole('radio', { name: `Цвет ${number}`, exact: true });
  }

  async submit(button: string): Promise<void> {
    // Where several buttons bear this name, the last in the document is pressed.
    await this.root.getByRole('button', { name: button, exact: true }).last().click();
  }

  async invite(group: AccessGroup, email: string): Promise<void> {
    const picker = this.root.getByRole('group', { name: group });
    const input = picker.getByRole('combobox');
    // Works whether the group shows its button, its input or both: the first of them in the
    // document is clicked.
    await picker.getByRole('button', { name: 'Добавить' }).or(input).first().click();
    await input.fill(email);
    await input.press('Enter');
    // A click on the title takes the focus out of the picker once the address is entered.
    await this.title.click();
  }

  async dismiss(group: AccessGroup, name: string): Promise<void> {
    const picker = this.root.getByRole('group', { name: group });
    await picker.getByRole('button', { name: `Удалить: ${name}` }).click();
  }

  async delete(): Promise<void> {
    await this.root.getByRole('button', { name: 'Другие действия' }).click();
    await this.root.getByRole('button', { name: 'Удалить', exact: true }).click();
    // Looked up inside the alert dialog, since the button that opened it has the same name.
    await this.root.getByRole('alertdialog').getByRole('button', { name: 'Удалить' }).click();
  }
}
