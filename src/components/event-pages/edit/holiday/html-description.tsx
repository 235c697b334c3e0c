/*
 * Draws the description of a holiday as HTML text beside an icon.
 */
import { FormField } from '@/components/controls';
import { HtmlText } from '@/components/form-model';
import { Icon24Description } from '@/kit/icons';
import styles from './holiday-form.module.css';

export function HTMLDescription({ value }: { value: string }) {
  // Without this, an empty description would leave the icon standing alone.
  if (!value) return null;
  return (
    <FormField icon={<Icon24Description />}>
      <HtmlText className={styles.description} value={value} />
    </FormField>
  );
}
