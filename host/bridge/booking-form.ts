/**
 * Fills an element that the caller owns with a title field and a column of buttons, and reports
 * what the user does through the callbacks in the props. The mount function is reached through the
 * window, and calling it returns the function that unmounts. The typed title lives only in the
 * input.
 */
interface BookingFormProps {
  title?: string;
  theme?: string;
  onClose: (reason: string) => void;
  onTitleChange?: (title: string) => void;
  onOtherOfficesClick?: () => void;
}

/**
 * The key goes to `onClose`, the text only labels the button: "Отменить встречу" reports
 * `meeting_cancelled`.
 */
const closeReasons = {
  saved: 'Сохранить бронь',
  meeting_cancelled: 'Отменить встречу',
  series_cancelled: 'Отменить серию',
  mail_auth_cancelled: 'Отказаться от входа',
  closed: 'Закрыть',
};

const controlStyle =
  'height: 48px; padding: 0 12px; border: 0; border-radius: 12px; font: inherit; color: inherit; background: var(--kesto--color_background_tertiary)';

function mountBookingForm(container: HTMLElement, props: BookingFormProps): () => void {
  const title = Object.assign(document.createElement('input'), {
    value: props.title ?? '',
    placeholder: 'Тема брони',
  });
  // Fires for the user's edits, not for the initial value set above.
  title.oninput = () => props.onTitleChange?.(title.value);
  const createButton = (textContent: string, onclick: () => void) =>
    Object.assign(document.createElement('button'), { textContent, onclick });
  const controls = [
    title,
    ...Object.entries(closeReasons).map(([reason, text]) => createButton(text, () => props.onClose(reason))),
    ...(props.onOtherOfficesClick ? [createButton('Другие офисы', props.onOtherOfficesClick)] : []),
  ];
  for (const control of controls) control.style.cssText = controlStyle;
  container.style.cssText = 'display: grid; gap: 8px; font-size: 16px';
  container.dataset.bookingTheme = props.theme;
  container.append(...controls);
  // Takes out only the controls added here; the container keeps its styles.
  return () => {
    for (const control of controls) control.remove();
  };
}

/** In place of the intranet's booking form: a button for each way in which it can close. */
export function installBookingForm(): void {
  Object.assign(window, { mountBookingForm });
}
