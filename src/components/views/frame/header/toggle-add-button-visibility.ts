import styles from './add-button.module.css';

export const ADD_BUTTON_ID = 'view-header';

/** For a view whose empty state has a create button of its own. */
export function toggleAddButtonVisibility(mode: 'hide' | 'show'): void {
  if (styles.hidden) document.getElementById(ADD_BUTTON_ID)?.classList.toggle(styles.hidden, mode === 'hide');
}
