/*
 * Draws a timed event's card by choosing one of four layouts from the width and height that the
 * card can have. The props and the shared surroundings are first merged into one `card` object,
 * from which the choice and each layout read. A layout then works out how many lines fit and
 * passes them to the title or content inside a `GridEventContainer`. The event being created takes
 * one more step, which attaches the form's ref before the same layout is drawn.
 */
import { memo, useContext } from 'react';
import { DURATION_30_MIN } from '@/components/controls';
import { NEW_EVENT_TEMPLATE } from '@/components/event-services';
import { useEventFormState } from '@/components/form-services';
import { classNames, useCombinedRef } from '@/kit';
import base from './card-base.module.css';
import {
  countLines,
  countTurnedLines,
  getInnerHeight,
  getLineWidth,
  isBlankCard,
  isNarrowCard,
  isSlimCard,
  LINE_HEIGHT_PX,
  SMALL_LINE_HEIGHT_PX,
} from './card-room';
import { CardSurroundingsContext } from './card-surroundings';
import { getVisibleDurationMinutes, getWholeMinutes } from './card-times';
import { EventContentDefault } from './event-content-default';
import { EventContentWithInfo } from './event-content-with-info';
import styles from './grid-event.module.css';
import { GridEventContainer } from './grid-event-container';
import { GridEventContainerSize, type GridEventContext, type GridEventProps } from './grid-event-props';
import { GridEventTitle } from './grid-event-title';

/**
 * Cards that show fewer minutes than this get the small layout; from this length on they get the
 * medium one.
 */
const eventCardsSizeStep = DURATION_30_MIN;
const EXTRA_SMALL_MINUTES = 25;
const LONG_MINUTES = 120;

/** Top and bottom together, as in the style sheet. */
const VERTICAL_PADDING_PX = { smallTouch: 4, mediumTouch: 16, medium: 8, embedded: 14, narrow: 4 };

/** The card of a timed event in a day column. A week draws a thousand: it watches no store and measures nothing. */
export const GridEvent = memo(function GridEvent(props: GridEventProps) {
  const { appearance, maxColumnWidth, letterScale } = useContext(CardSurroundingsContext);
  const event = props.cell.data;
  // `maxWidth` is the cell's share of the widest possible column, divided by the letter scale:
  // half of a 300 px column at scale 1.5 gives 100. Enlarged letters thus make a card count as
  // narrower.
  const card: GridEventContext = {
    ...props,
    appearance,
    letterScale,
    maxWidth: (props.cell.inset.width.valueOf() * maxColumnWidth) / letterScale,
    event,
    containerSize: props.isTouch ? GridEventContainerSize.L : GridEventContainerSize.S,
    visibleMinutes: getVisibleDurationMinutes(event.from, event.to, props.columnDay),
  };
  const Layout = pickLayout(card);
  // The new event goes through a component of its own because hooks cannot be called
  // conditionally. Other cards do not subscribe to the form's state.
  return event.uri === NEW_EVENT_TEMPLATE.uri ? (
    <NewGridEvent card={card} Layout={Layout} />
  ) : (
    <Layout card={card} />
  );
});

/**
 * Goes by the minutes visible in the column's day, so an event of many hours counts as extra small
 * where only its last 20 minutes fall on this day.
 */
const isExtraSmall = (card: GridEventContext) => card.visibleMinutes <= EXTRA_SMALL_MINUTES;
/** A title that moves costs a layer, and a week may have a thousand events, but few that go on for hours. */
const getLongClass = (card: GridEventContext) => card.visibleMinutes >= LONG_MINUTES && styles.long;

interface LayoutProps {
  card: GridEventContext;
}

function pickLayout(card: GridEventContext): typeof GridEventSmall {
  // The order matters: a blank card is settled before narrowness is asked, and an embedded view
  // skips the narrow layout however thin the card is. Height decides only among the cards that are
  // left.
  if (isBlankCard(card)) return GridEventBlank;
  if (isNarrowCard(card) && !card.isEmbeddedView) return GridEventNarrow;
  return card.visibleMinutes < eventCardsSizeStep ? GridEventSmall : GridEventMedium;
}

/** The form wants to know where the event that it creates is drawn. */
function NewGridEvent({ card, Layout }: LayoutProps & { Layout: typeof GridEventSmall }) {
  // Both the caller's ref and the form's receive the button, so neither loses it to the other.
  const containerRef = useCombinedRef(card.containerRef, useEventFormState().newEventMeasuredRef);
  return <Layout card={{ ...card, containerRef }} />;
}

/** No letter of its title could show; it still has it as its name. */
function GridEventBlank({ card }: LayoutProps) {
  return <GridEventContainer card={card} className={styles.narrow} />;
}

/** Across such a card a line holds two or three letters, so the title runs down it as on the spine of a book. */
function GridEventNarrow({ card }: LayoutProps) {
  // Turning pays only when the card is taller than it is wide, since the line then runs along the
  // height. Extra small cards stay upright with one centred line.
  const isTurned = !isExtraSmall(card) && getInnerHeight(card, 0) > card.maxWidth;
  // Turned lines stack across the width of the card, hence a count of their own.
  const lines = isTurned ? countTurnedLines(card) : 1;

  return (
    <GridEventContainer
      card={card}
      className={classNames(
        styles.narrow,
        isTurned ? styles.turned : styles.centered,
        getLongClass(card),
        base.smallFont,
      )}
    >
      <GridEventTitle
        event={card.event}
        lines={lines}
        linePx={getInnerHeight(card, VERTICAL_PADDING_PX.narrow)}
        isTouch={card.isTouch}
      />
    </GridEventContainer>
  );
}

function GridEventSmall({ card }: LayoutProps) {
  const isLarge = card.containerSize === GridEventContainerSize.L;
  // On touch this layout uses the small font at any height; with a mouse only extra small cards
  // do.
  const hasSmallFont = isLarge || isExtraSmall(card);
  const innerHeight = getInnerHeight(card, isLarge ? VERTICAL_PADDING_PX.smallTouch : 0);
  // An extra small card gets one line without any counting, so its title stays even if the height
  // holds less than a full line. Otherwise the line height must match the font chosen above, or
  // the clamp would cut through a line.
  const lines = isExtraSmall(card)
    ? 1
    : countLines(innerHeight, hasSmallFont ? SMALL_LINE_HEIGHT_PX : LINE_HEIGHT_PX);

  return (
    <GridEventContainer
      card={card}
      className={classNames(
        isLarge ? styles.smallTouch : styles.small,
        styles.centered,
        hasSmallFont && base.smallFont,
      )}
    >
      <GridEventTitle event={card.event} lines={lines} linePx={getLineWidth(card)} isTouch={card.isTouch} />
    </GridEventContainer>
  );
}

function GridEventMedium({ card }: LayoutProps) {
  // The embedded view leaves here with its own padding and content, so none of the classes for
  // short, slim or long cards apply to it.
  if (card.isEmbeddedView) {
    return (
      <GridEventContainer card={card}>
        <EventContentWithInfo card={card} innerHeight={getInnerHeight(card, VERTICAL_PADDING_PX.embedded)} />
      </GridEventContainer>
    );
  }

  // Takes the event's whole length, not the visible part: a two-hour event with 40 minutes left in
  // this day is not short.
  const isShort = card.isTouch && getWholeMinutes(card.event) <= DURATION_30_MIN;
  const isSlim = isSlimCard(card);
  const hasSmallFont = isShort || isSlim;
  const innerHeight = getInnerHeight(
    card,
    card.isTouch ? VERTICAL_PADDING_PX.mediumTouch : VERTICAL_PADDING_PX.medium,
  );
  // `lines` depends on both font and padding, so a change to either must be made here and in the
  // style sheet alike. The content gets `innerHeight` as well.
  const lines = countLines(innerHeight, hasSmallFont ? SMALL_LINE_HEIGHT_PX : LINE_HEIGHT_PX);

  return (
    <GridEventContainer
      card={card}
      className={classNames(
        card.isTouch ? styles.mediumTouch : styles.medium,
        isShort && styles.centered,
        isSlim && styles.slim,
        getLongClass(card),
        hasSmallFont && base.smallFont,
      )}
    >
      <EventContentDefault card={card} lines={lines} innerHeight={innerHeight} />
    </GridEventContainer>
  );
}
