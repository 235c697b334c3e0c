/*
 * Renders a message about rooms as an alert, which screen readers announce when it appears;
 * whether there is one is decided by the caller.
 */
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './rooms.module.css';

export function ConfroomsFormError({ error }: { error: string }) {
  return (
    <div role="alert" className={styles.error} {...getTestIdProps(EVENT_FORM_TEST_IDS.CONFROOMS_ERROR)}>
      {error}
    </div>
  );
}
