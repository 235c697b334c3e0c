/*
 * Draws the button that closes a form: a cross labelled with the `form.close` message. The click
 * event stops here, so `onClick` gets no argument, and `type="button"` keeps a click from
 * submitting a form around it.
 */
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { IconButton } from '@/kit';
import { Icon24Cancel } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './form-field.module.css';

const closeLabel = { id: 'form.close', defaultMessage: 'Закрыть' };

export function FormCross({ onClick }: { onClick: () => void }) {
  return (
    <div className={styles.cross}>
      <IconButton
        type="button"
        label={formatMessage(closeLabel)}
        onClick={() => onClick()}
        {...getTestIdProps(`${EVENT_FORM_TEST_IDS.CLOSE}-button`)}
      >
        <Icon24Cancel />
      </IconButton>
    </div>
  );
}
