/*
 * Shows an event's phone number as a link that can be dialled, or as the raw text when it cannot
 * be parsed.
 */
import { parsePhoneNumberFromString } from 'libphonenumber-js/min';
import { memo, useEffect } from 'react';
import { FormField } from '@/components/controls';
import { Link } from '@/kit';
import { Icon24Phone } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './extra-rows.module.css';

interface PhoneProps {
  phone: string;
  onLinkClick: () => void;
  onRender: () => void;
}

export const Phone = memo(function Phone({ phone, onLinkClick, onRender }: PhoneProps) {
  // Runs again when `phone` or `onRender` changes, so the caller should keep that callback stable.
  // An empty number reports nothing.
  useEffect(() => {
    if (phone) onRender();
  }, [phone, onRender]);
  // Inside Russia a number is dialled with an 8 in place of the country's code.
  const parsed = parsePhoneNumberFromString(phone.replace(/^8/, '+7'));

  // Text that fails to parse stays readable but gets no `href`.
  return (
    <FormField icon={<Icon24Phone />}>
      <Link
        className={styles.link}
        href={parsed?.getURI()}
        onClick={onLinkClick}
        {...getTestIdProps('phone-number')}
      >
        {parsed?.formatInternational() ?? phone}
      </Link>
    </FormField>
  );
});
