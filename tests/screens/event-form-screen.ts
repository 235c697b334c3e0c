/*
 * Finds the fields of the event form by their accessible names and offers the steps that take more
 * than one action: choosing from a select, reading what it shows, switching to a full day and
 * reading the whole time range. Fields are looked up inside the form, but the options of a select
 * in the whole root, so they are found even when the list is drawn outside the form.
 */
import type { FrameLocator, Locator, Page } from '@playwright/test';

/** The form of an event or a task, in a page of its own or in a web view of the phone. */
export class EventFormScreen {
  readonly form: Locator;
  readonly title: Locator;
  readonly description: Locator;
  readonly startDate: Locator;
  readonly startTime: Locator;
  readonly endDate: Locator;
  readonly endTime: Locator;
  readonly fullDay: Locator;
  readonly recurrence: Locator;
  readonly calendar: Locator;
  readonly color: Locator;
  readonly emoji: Locator;
  readonly reminders: Locator;
  readonly reminderChannels: Locator;
  readonly reminderTimes: Locator;
  readonly addReminder: Locator;
  readonly deleteReminder: Locator;
  readonly save: Locator;

  constructor(private readonly root: Page | FrameLocator) {
    const form = root.locator('#event-form');
    this.form = form;
    this.title = form.getByRole('textbox', { name: 'Название' });
    this.description = form.getByRole('textbox', { name: 'Описание' });
    this.startDate = form.getByLabel('Дата начала');
    this.startTime = form.getByLabel('Время начала');
    this.endDate = form.getByLabel('Дата окончания');
    this.endTime = form.getByLabel('Время окончания');
    this.fullDay = form.getByRole('switch', { name: /на весь день/ });
    this.recurrence = form.getByRole('combobox', { name: 'Повтор' });
    this.calendar = form.getByRole('combobox', { name: 'Календарь' });
    this.color = form.getByRole('button', { name: 'Цвет события' });
    this.emoji = form.getByRole('button', { name: /^Эмодзи/ });
    this.reminders = form.getByRole('region', { name: 'Уведомления' });
    this.reminderChannels = form.getByRole('combobox', { name: 'Способ напоминания' });
    this.reminderTimes = form.getByRole('combobox', { name: 'Время напоминания' });
    this.addReminder = form.getByRole('button', { name: 'Добавить напоминание' });
    this.deleteReminder = form.getByRole('button', { name: 'Удалить напоминание' });
    // It says what it waits for when that takes long.
    this.save = form.locator('button[name=save]');
  }

  /** Opens one of the selects and picks an option. */
  async choose(select: Locator, option: string | RegExp): Promise<void> {
    await select.click();
    // A string matches any option whose name contains it, in either case; pass a regular
    // expression where one name is part of another.
    await this.root.getByRole('option', { name: option }).click();
  }

  /** What one of the selects shows. */
  readChoice(select: Locator): Promise<string> {
    // The shown text is in the element that the input's aria-describedby points to. The attribute
    // is taken as a single id, and the result is empty when there is no such element.
    return select.evaluate(
      (input) => document.getElementById(input.getAttribute('aria-describedby') ?? '')?.textContent ?? '',
    );
  }

  async toggleFullDay(): Promise<void> {
    // Clicks the label's text, not the switch itself; each call flips the state, whatever it was.
    await this.form.getByText(/на весь день/).click();
  }

  /** "2027-03-17 13:00 – 2027-03-17 14:00"; without the times for a full-day event. */
  async readRange(): Promise<string> {
    const read = async (...inputs: Locator[]) => {
      // Unlike inputValue, all() doesn't wait and gives an empty list for an absent field. This is
      // how the times drop out for a full-day event, leaving "2027-03-17 – 2027-03-17".
      const shown = (await Promise.all(inputs.map((input) => input.all()))).flat();
      return (await Promise.all(shown.map((input) => input.inputValue()))).join(' ');
    };
    // Without this wait a form still being drawn would have no fields to list, and the range would
    // come out as a bare dash.
    await this.startDate.waitFor();
    return `${await read(this.startDate, this.startTime)} – ${await read(this.endDate, this.endTime)}`;
  }
}
