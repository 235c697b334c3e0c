/*
 * Connects the place row supplied by the page to the form's location, validity report and radars.
 * The row only knows a text and a position; this wrapper turns an edited text into a location
 * object and reports validity under the location limit error. The visibility flags pass through
 * unchanged.
 */
import { type ComponentType, memo } from 'react';
import type { FormLocation, SetEventFormState } from '@/components/form-model';
import { useEventFormRadars, useEventFormState } from '@/components/form-services';
import { EventFormError } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import type { PlaceRowProps } from '../event-form-props';
import type { ReportValidity } from '../frame/use-validity-report';

interface PlaceSlotProps
  extends Pick<
    PlaceRowProps,
    'formMode' | 'isEditable' | 'isPastEvent' | 'isLocationVisible' | 'isConfroomsVisible'
  > {
  Row: ComponentType<PlaceRowProps>;
  location: FormLocation;
  setCurrentFormState: SetEventFormState;
  reportValidity: ReportValidity;
}

/** Wires the page's row for the place and the rooms to the form. */
export const PlaceSlot = memo(function PlaceSlot({
  Row,
  location,
  setCurrentFormState,
  reportValidity,
  ...rest
}: PlaceSlotProps) {
  const { openEvent } = useEventFormState();
  const { radars } = useEventFormRadars(rest.formMode);
  // Example: the event was seen at "Office" with a position. Typing "Offic" stores that text with
  // a null position; typing "Office" again brings back the seen location, position included. The
  // comparison is exact, so an added space also drops the position.
  const onChange = useLatestCallback((description: string) =>
    setCurrentFormState((state) => {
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
      value={location.description}
      geo={location.geo}
      onChange={onChange}
      onValidStateChange={onValidStateChange}
      onLocationFieldClick={radars.clickLocation}
      onCommonFieldClick={radars.clickLocationCommon}
      onClickGeo={radars.clickLocationGeo}
      onRenderGeo={radars.renderLocationGeo}
    />
  );
});
