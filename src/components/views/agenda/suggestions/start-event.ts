/*
 * Turns a click on a card into a request to open the new event form, either from a template or
 * blank. Both ways send the click statistics first, then hand a payload marked as onboarding to
 * the screen's onCreateEvent.
 */
import { getCreateContentKey } from '@/components/event-services';
import { EventFormSection, getPlatformName, NewEventSource, OnboardingSource } from '@/config';
import { getVexor } from '@/telemetry/radar';
import { getNewEventInterval } from '../../frame';
import type { EventTemplate, SuggestionPlace } from './suggestion';

const SUGGESTION_HIDDEN_FIELDS = [
  EventFormSection.CALL,
  EventFormSection.ATTENDEES,
  EventFormSection.LOCATION,
];

export function startEventFromTemplate(
  template: EventTemplate,
  { selectedDate, onCreateEvent, source }: SuggestionPlace,
): void {
  getVexor().send(`onbrd_sgst_clk_${template.id}`, { i: source });
  getVexor().sendToTrakimo('click_onbr', { name: template.id });
  // The template's payload is spread first, so the source, hidden fields and metric set here win
  // over any that it brings.
  onCreateEvent({
    ...template.getCreateEventPayload(template.getSuggestedDate(selectedDate)),
    createSource: OnboardingSource.onboarding,
    hiddenFields: SUGGESTION_HIDDEN_FIELDS,
    metric: { label: `onbrd_create_event_${template.id}`, params: { i: source } },
  });
}

/** On the day that is shown, as with the templates beside it. */
export function startBlankEvent({ selectedDate, onCreateEvent, source }: SuggestionPlace): void {
  getVexor().send('onbrd_create_btn_clk', { i: source });
  // Passes a start without an end, and hides no fields, unlike the template path.
  onCreateEvent({
    from: getNewEventInterval(selectedDate).from,
    createSource: OnboardingSource.onboarding,
    createContent: getCreateContentKey(NewEventSource.ONBOARDING, getPlatformName()),
    metric: { label: 'onbrd_create_event', params: { i: source } },
  });
}
