import { type MouseEvent, useEffect } from 'react';
import { FormField, Input, type InputProps, MultilineInput, withSymbolCounter } from '@/components/controls';
import { type PlaceRowProps, trimValue } from '@/components/event-form';
import { EVENT_FORM_TEST_IDS, REST_SYMBOLS_FOR_SHOW_COUNTER } from '@/components/form-model';
import { EVENT_LOC_MAX_L } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { Link } from '@/kit';
import { Icon24Pin } from '@/kit/icons';
import { openLink } from '@/ui/links';
import { getTestIdProps } from '@/ui/test-attributes';
import { getMapLink } from './get-map-link';
import styles from './location-row.module.css';
import { messages } from './messages';

interface LocationRowProps
  extends Pick<PlaceRowProps, 'value' | 'geo' | 'isEditable'>,
    Partial<Pick<PlaceRowProps, 'onChange' | 'onValidStateChange' | 'onLocationFieldClick'>>,
    Partial<Pick<PlaceRowProps, 'onClickGeo' | 'onRenderGeo'>>,
    Pick<InputProps, 'autoFocus' | 'onFocus'> {}

interface PlaceInputProps extends Omit<InputProps, 'onClick'> {
  value: string;
  isEditable: boolean;
  onClick?: () => void;
}

function PlaceInput({ isEditable, ...input }: PlaceInputProps) {
  if (isEditable) return <Input {...input} formatOnBlur={trimValue} />;
  // A guest has to find the way, and one line would hide most of an address.
  const { id, name, value, 'aria-label': label, testId, onClick } = input;
  return <MultilineInput {...{ id, name, value, testId, onClick }} isEditable={false} aria-label={label} />;
}

const PlaceInputWithCounter = withSymbolCounter(PlaceInput);

/** The place in words, with a way to the map when its coordinates are known. */
export function LocationRow({ onClickGeo, onRenderGeo, ...props }: LocationRowProps) {
  const mapLink = getMapLink(props.geo);

  useEffect(() => {
    if (mapLink) onRenderGeo?.();
  }, [mapLink, onRenderGeo]);

  const openMap = (click: MouseEvent) => {
    click.preventDefault();
    onClickGeo?.();
    // The scheme is ours and the rest is two numbers; the list of allowed schemes is for other people's links.
    if (mapLink) openLink(mapLink, { checkProtocol: false });
  };

  return (
    <FormField icon={<Icon24Pin />}>
      <PlaceInputWithCounter
        id="event-location"
        name="event-location"
        testId={EVENT_FORM_TEST_IDS.LOCATION}
        symbolCounterTestId={EVENT_FORM_TEST_IDS.LOCATION}
        maxInputValueLength={EVENT_LOC_MAX_L}
        restSymbolsForShowCounter={REST_SYMBOLS_FOR_SHOW_COUNTER}
        aria-label={formatMessage(messages.label)}
        placeholder={formatMessage(messages.placeholder)}
        value={props.value}
        isEditable={props.isEditable}
        autoFocus={props.autoFocus}
        onFocus={props.onFocus}
        onChange={props.onChange}
        onClick={props.onLocationFieldClick}
        onValidStateChange={props.onValidStateChange}
      />
      {mapLink && (
        <Link
          href={mapLink}
          className={styles.map}
          onClick={openMap}
          {...getTestIdProps(EVENT_FORM_TEST_IDS.GEO)}
        >
          {formatMessage(messages.showOnMap)}
        </Link>
      )}
    </FormField>
  );
}
