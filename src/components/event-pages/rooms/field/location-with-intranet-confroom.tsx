/*
 * Draws the row from which an intranet booking starts. One handler, made from the current form
 * state, serves both layouts: the room word of the shared prompt, or the whole line of a row of
 * its own. The flag from the parent alone picks between them.
 */
import { FormField } from '@/components/controls';
import { useEventFormState } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { Icon24Door, Icon24Pin } from '@/kit/icons';
import { useCreateConfroomBooking } from '../intranet/use-confroom-booking';
import { messages } from '../messages';
import { EmptyClickableField, Prompt } from './prompts';
import type { VariantProps } from './variant-props';

export function LocationWithIntranetConfroom({
  isConfroomFieldVisible,
  onFieldClick,
  onLocationClick,
}: VariantProps) {
  const { currentFormState } = useEventFormState();
  // Stays above the early return, since hooks must run in the same order on each render.
  const openBooking = useCreateConfroomBooking(currentFormState);

  if (!isConfroomFieldVisible) {
    return (
      <Prompt
        icon={<Icon24Pin />}
        first={{ message: messages.place, onClick: onLocationClick }}
        second={{ message: messages.confroom, onClick: openBooking }}
        onClick={onFieldClick}
      />
    );
  }
  return (
    <FormField icon={<Icon24Door />}>
      <EmptyClickableField onClick={openBooking}>
        {formatMessage(messages.specifyConfroom)}
      </EmptyClickableField>
    </FormField>
  );
}
