import { getTestIdProps } from '@/client/test-attributes';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import styles from './rooms.module.css';

export function ConfroomsFormError({ error }: { error: string }) {
  return (
    <div role="alert" className={styles.error} {...getTestIdProps(EVENT_FORM_TEST_IDS.CONFROOMS_ERROR)}>
      {error}
    </div>
  );
}
