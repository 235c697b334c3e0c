/*
 * Draws the contents of the two header popovers: the export choices and the list of rights.
 * Neither keeps state of its own: clicks go out through callbacks, and a switch shows the value
 * its item carries. Opening the popover belongs to the parent, which hands the rights menu an
 * onClose to call.
 */
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { Switch } from '@/kit';
import { Icon24Copy, Icon24Download } from '@/kit/icons';
import { withStopPropagation } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './header.module.css';
import { messages } from './messages';

interface AttendeesExportProps {
  onCopyClick?: () => void;
  onCopyToCsvClick?: () => void;
}

/**
 * A handler that is left out falls back to noop, so its button still renders and does nothing.
 */
export function AttendeesExport({ onCopyClick = noop, onCopyToCsvClick = noop }: AttendeesExportProps) {
  return (
    <div className={styles.menu}>
      <button
        type="button"
        className={styles.cell}
        onClick={withStopPropagation(onCopyClick)}
        {...getTestIdProps('copy-all-attendees-to-clipboard-button')}
      >
        <Icon24Copy width={20} height={20} className={styles.icon} />
        {formatMessage(messages.copyAll)}
      </button>
      <button
        type="button"
        className={styles.cell}
        onClick={withStopPropagation(onCopyToCsvClick)}
        {...getTestIdProps('export-all-attendees-to-csv-button')}
      >
        <Icon24Download width={20} height={20} className={styles.icon} />
        {formatMessage(messages.saveCsv)}
      </button>
    </div>
  );
}

/**
 * Describes one row of the rights menu. An item with onChange becomes a labelled switch, and one
 * without it a plain button that relies on onClick.
 */
export interface RightsItem {
  /**
   * Also serves as the React key, so texts within one menu have to differ.
   */
  text: string;
  testId?: string;
  disabled?: boolean;
  closesMenu?: boolean;
  onClick?: () => void;
  checked?: boolean;
  /** Makes the item a switch. */
  onChange?: (isChecked: boolean) => void;
}

export function AttendeessRightsMenu({
  items,
  onClose,
}: {
  items: readonly RightsItem[];
  onClose: () => void;
}) {
  const renderItem = ({ text, testId, disabled, closesMenu, onClick, checked, onChange }: RightsItem) => {
    const cell = { className: styles.cell, ...getTestIdProps(testId) };
    // Closes the menu before running the action, so a dialog opened by onClick does not appear
    // while the menu is still asked to be open. A switch calls this as well as onChange, so
    // closesMenu works for both kinds of row.
    const handleClick = () => {
      if (closesMenu) onClose();
      onClick?.();
    };
    return onChange ? (
      // biome-ignore lint/a11y/noLabelWithoutControl: the switch holds it.
      <label key={text} {...cell}>
        <span className={styles.cellText}>{text}</span>
        <Switch
          aria-label={text}
          checked={checked}
          disabled={disabled}
          onClick={handleClick}
          onChange={(event) => onChange(event.target.checked)}
          {...getTestIdProps(checked ? 'attendees-rights-item-checked' : 'attendees-rights-item-unchecked')}
        />
      </label>
    ) : (
      <button key={text} type="button" {...cell} disabled={disabled} onClick={handleClick}>
        {text}
      </button>
    );
  };
  return <div className={styles.menu}>{items.map(renderItem)}</div>;
}
