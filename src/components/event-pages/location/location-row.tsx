/*
 * Renders the place as an input and, when the coordinates give a link, a way to the map beside it.
 * The value stays with the owner: typed text has its lines joined and is then handed to
 * `onChange`. The map link is worked out from `geo` on each render, and the link element, its
 * click and the report of its showing all depend on it.
 */
import { type KeyboardEvent, type MouseEvent, useEffect } from 'react';
import {
  FormField,
  MultilineInput,
  type MultilineInputProps,
  withSymbolCounter,
} from '@/components/controls';
import { type PlaceRowProps, trimValue } from '@/components/event-form';
import { EVENT_FORM_TEST_IDS, REST_SYMBOLS_FOR_SHOW_COUNTER } from '@/components/form-model';
import { EVENT_LOC_MAX_L } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { joinLines } from '@/foundation/text';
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
    Pick<MultilineInputProps, 'autoFocus' | 'onFocus'> {}

function submitAtEnter(event: KeyboardEvent<HTMLTextAreaElement>): void {
  // While an input method is composing, Enter accepts the word and must not send the form.
  if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
  // Otherwise the textarea would take the key as a line break.
  event.preventDefault();
  // Unlike `submit()`, this runs the form's validation and its submit event. Outside a form, Enter
  // does nothing.
  event.currentTarget.form?.requestSubmit();
}

/** It is written like one line, but that would hide the end of an address, and with it the number of the room. */
function PlaceInput({ onChange, ...input }: MultilineInputProps) {
  // Pasted text can bring line breaks though Enter cannot, so lines are joined at each change.
  // Trimming waits for the blur: a space at the end is needed before the next word.
  return (
    <MultilineInput
      {...input}
      formatOnBlur={trimValue}
      onKeyDown={submitAtEnter}
      onChange={(text) => onChange?.(joinLines(text))}
    />
  );
}

/**
 * Made once, outside any render. A wrapper made in `LocationRow` would be a new component type
 * each time, and the input would be mounted anew and lose its focus.
 */
const PlaceInputWithCounter = withSymbolCounter(PlaceInput);

/** The place in words, with a way to the map when its coordinates are known. */
export function LocationRow({ onClickGeo, onRenderGeo, ...props }: LocationRowProps) {
  const mapLink = getMapLink(props.geo);

  // The link is a string, so a new `geo` object with the same coordinates is not reported again
  // while the callback stays the same.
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
