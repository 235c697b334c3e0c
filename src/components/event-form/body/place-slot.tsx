import { type ComponentType, memo } from 'react';
import {
  EVENT_FORM_TEST_IDS,
  type FormLocation,
  REST_SYMBOLS_FOR_SHOW_COUNTER,
} from '@/components/form-model';
import { useEventFormRadars, useEventFormState } from '@/components/services';
import { EventFormError } from '@/config';
import { EVENT_LOC_MAX_L } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import type { PlaceRowProps } from '../event-form-props';
import type { ReportValidity } from '../frame/use-validity-report';

interface PlaceSlotProps
  extends Pick<
    PlaceRowProps,
    | 'formMode'
    | 'isEditable'
    | 'isPastEvent'
    | 'isLocationVisible'
    | 'isConfroomsVisible'
    | 'setCurrentFormState'
  > {
  Row: ComponentType<PlaceRowProps>;
  location: FormLocation;
  reportValidity: ReportValidity;
}

/** Wires the page's row for the place and the rooms to the form. */
export const PlaceSlot = memo(function PlaceSlot({ Row, location, reportValidity, ...rest }: PlaceSlotProps) {
  const { openEvent } = useEventFormState();
  const { radars } = useEventFormRadars(rest.formMode);
  const onChange = useLatestCallback((description: string) =>
    rest.setCurrentFormState((state) => {
      // The position is that of the old place, and would lead the guests there.
      const { location } = openEvent.getEdit().seen;
      return {
        ...state,
        location: description === location.description ? location : { description, geo: null },
      };
    }),
  );
  const onValidStateChange = useLatestCallback((isValid: boolean) =>
    reportValidity(isValid, EventFormError.LOCATION_LIMIT),
  );

  return (
    <Row
      {...rest}
      id="event-location"
      name="event-location"
      value={location.description}
      geo={location.geo}
      maxInputValueLength={EVENT_LOC_MAX_L}
      restSymbolsForShowCounter={REST_SYMBOLS_FOR_SHOW_COUNTER}
      testId={EVENT_FORM_TEST_IDS.LOCATION}
      symbolCounterTestId={EVENT_FORM_TEST_IDS.LOCATION}
      onChange={onChange}
      onValidStateChange={onValidStateChange}
      onLocationFieldClick={radars.clickLocation}
      onCommonFieldClick={radars.clickLocationCommon}
      onClickGeo={radars.clickLocationGeo}
      onRenderGeo={radars.renderLocationGeo}
    />
  );
});
