import { CreateCalendar } from '@/client/graphql/documents';
import { createUseModelMutationHook } from '../query-kit/create-use-model-mutation-hook';
import { defineQuery } from '../query-kit/define-model';
import { calendarModel } from './calendar-model';

/** Stands alone, since the form of an event makes the calendar of tasks and needs nothing else of the others. */
export const useCreateCalendarMutation = /* @__PURE__ */ createUseModelMutationHook(calendarModel, {
  mutation: defineQuery(CreateCalendar),
  refetchOnFail: false,
  resolvesWithErrors: true,
});
