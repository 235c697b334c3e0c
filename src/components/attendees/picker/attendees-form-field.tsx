/*
 * Gives FormField the attendees icon, which an icon prop can replace.
 */
import { FormField, type FormFieldProps } from '@/components/controls';
import { Icon24Attendees } from '@/kit/icons';

export function AttendeesFormField(props: FormFieldProps) {
  return <FormField icon={<Icon24Attendees />} {...props} />;
}
