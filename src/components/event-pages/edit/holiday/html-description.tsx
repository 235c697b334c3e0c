import { FormField } from '@/components/controls';
import { sanitizeDescription } from '@/components/form-model';
import { Icon24Description } from '@/kit/icons';
import styles from './holiday-form.module.css';

export function HTMLDescription({ value }: { value: string }) {
  if (!value) return null;
  return (
    <FormField icon={<Icon24Description />}>
      {/* biome-ignore lint/security/noDangerouslySetInnerHtml: it has been through the sanitiser. */}
      <div className={styles.description} dangerouslySetInnerHTML={{ __html: sanitizeDescription(value) }} />
    </FormField>
  );
}
