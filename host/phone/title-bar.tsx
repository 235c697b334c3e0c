/*
 * Turns a web view's layout into the native title bar: a back or close button, the title, an add
 * button, the page's action items and the menu button. Taps take one of two ways: those on the
 * page's items run their action in that view, while those on the app's own parts change openPart
 * in the store, which comes back as a prop. Without a layout an empty header holds the place. The
 * day on the date button comes from what the page last reported, then from the layout, then from
 * the clock.
 */
import arrowLeft from 'lucide-static/icons/arrow-left.svg?raw';
import calendar from 'lucide-static/icons/calendar.svg?raw';
import chevronDown from 'lucide-static/icons/chevron-down.svg?raw';
import menu from 'lucide-static/icons/menu.svg?raw';
import plus from 'lucide-static/icons/plus.svg?raw';
import close from 'lucide-static/icons/x.svg?raw';
import { Icon } from './icon';
import { keepFocus } from './keep-focus';
import { LayoutImage } from './layout-image';
import type { NativeApp } from './native-app';
import type { PhoneState, WebView } from './phone-state';
import type { ActionItem, TitleItem } from './toolbar-layout';
import { WEEK_TITLE } from './week-item';

interface TitleBarProps {
  app: NativeApp;
  view: WebView;
  openPart: PhoneState['openPart'];
  /** It has no menu: another view would take the place of a form, with no way back to it. */
  isPopup: boolean;
}

/** The native title bar, as the page describes it. */
export function TitleBar({ app, view, openPart, isPopup }: TitleBarProps) {
  // The page beneath would jump when it comes to describe the bar.
  if (!view.layout) return <header className="title-bar" />;
  const { top_bar: bar, navigation_menu: navigation } = view.layout;
  // The store holds a single open part, so opening one closes another. With "views" open, a tap on
  // the date button gives "dates", and a second tap there gives null.
  const toggle = (part: PhoneState['openPart']) =>
    app.store.change({ openPart: openPart === part ? null : part });

  // The add button hangs on the title's type: "menu" and "custom_label" get it, a "label" or a
  // missing title does not. Among the action items only "date_picker" opens a part of the app; the
  // others run the page's own action.
  return (
    <header className="title-bar">
      {bar.navigation_item && (
        <button
          type="button"
          className="bar-button"
          data-ui-test-id={bar.navigation_item.ui_test_id}
          aria-label={bar.navigation_item.button_type === 'close' ? 'Закрыть' : 'Назад'}
          onMouseDown={keepFocus}
          onClick={() => app.goBack(view)}
        >
          <Icon svg={bar.navigation_item.button_type === 'close' ? close : arrowLeft} />
        </button>
      )}
      {bar.title_item && (
        <Title
          app={app}
          view={view.id}
          item={bar.title_item}
          isOpen={openPart === 'views'}
          onToggle={() => toggle('views')}
        />
      )}
      <span className="bar-space" />
      {bar.title_item && bar.title_item.type !== 'label' && (
        // Over a view of the calendar. The page draws no add button inside the app: that one is the app's own.
        <button
          type="button"
          className="bar-button add-button"
          aria-label="Новое событие"
          onClick={() => app.createEvent(view)}
        >
          <Icon svg={plus} size={22} />
        </button>
      )}
      {bar.action_items?.map((item) =>
        item.button_type === 'date_picker' ? (
          <DateButton
            key={item.ui_test_id ?? 'dates'}
            item={item}
            day={getShownDay(view)}
            isOpen={openPart === 'dates'}
            onClick={() => toggle('dates')}
          />
        ) : (
          <button
            key={item.ui_test_id ?? item.title}
            type="button"
            className="bar-button"
            data-ui-test-id={item.ui_test_id}
            aria-label={item.title || 'Действие'}
            onClick={() => app.run(view.id, item.action)}
          >
            <LayoutImage image={item.image} />
          </button>
        ),
      )}
      {navigation && !isPopup && (
        <button
          type="button"
          className="bar-button"
          aria-label={navigation.title}
          aria-expanded={openPart === 'navigation'}
          onClick={() => toggle('navigation')}
        >
          <LayoutImage image={navigation.icon} fallback={menu} />
        </button>
      )}
    </header>
  );
}

interface TitleProps {
  app: NativeApp;
  view: string;
  item: TitleItem;
  isOpen: boolean;
  onToggle: () => void;
}

/**
 * Draws one of three forms by the item's type. The first two return early, which leaves only the
 * "menu" type below, so that items and selected can be read without a further check.
 */
function Title({ app, view, item, isOpen, onToggle }: TitleProps) {
  if (item.type === 'label') {
    return (
      <h1 className="bar-title" data-ui-test-id={item.ui_test_id}>
        {item.title}
      </h1>
    );
  }
  if (item.type === 'custom_label') {
    // Only a comma at the very end is cut: "March," becomes "March", while "Monday, March" stays
    // whole.
    return (
      <button
        type="button"
        className="bar-title bar-title-button"
        data-ui-test-id={item.ui_test_id}
        onClick={() => app.run(view, item.action)}
      >
        <span className="bar-title-lines">
          {/* The comma is for a bar that has both on one line. */}
          <span>{item.title.replace(/,$/, '')}</span>
          {item.subtitle && <small>{item.subtitle}</small>}
        </span>
        <LayoutImage image={item.image} size={18} />
      </button>
    );
  }
  // The page's list has no week, and marks its first entry then.
  const selected = app.getShownView(view)?.isWeek ? undefined : item.items[item.selected];
  // In the week view selected is undefined, so the button falls back to WEEK_TITLE and no entry is
  // checked. An index beyond the list ends the same way. The entries are compared as objects,
  // which works because selected is taken from the same array.
  return (
    <div className="bar-menu">
      <button
        type="button"
        className="bar-title bar-title-button"
        data-ui-test-id={item.ui_test_id}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={onToggle}
      >
        {selected?.title ?? WEEK_TITLE}
        <Icon svg={chevronDown} size={18} />
      </button>
      {isOpen && (
        <div className="drop-down" role="menu">
          {item.items.map((entry) => (
            <button
              key={entry.title}
              type="button"
              role="menuitemradio"
              aria-checked={entry === selected}
              data-ui-test-id={entry.ui_test_id}
              onClick={() => {
                // The list closes before the action runs, so a part that the action might open
                // stays open.
                app.store.change({ openPart: null });
                app.run(view, entry.action);
              }}
            >
              <LayoutImage image={entry.image} />
              {entry.title}
            </button>
          ))}
        </div>
      )}
    </div>
  );
}

interface DateButtonProps {
  item: ActionItem;
  day: Date;
  isOpen: boolean;
  onClick: () => void;
}

/**
 * The label and the number are both read from the same Date in the phone's time zone, so they name
 * the same day: for 5 March the label ends in "5 марта" and the icon shows 5.
 */
function DateButton({ item, day, isOpen, onClick }: DateButtonProps) {
  return (
    <button
      type="button"
      className="bar-button date-button"
      data-ui-test-id={item.ui_test_id}
      aria-label={`Выбрать дату, показано ${day.toLocaleDateString('ru', { day: 'numeric', month: 'long' })}`}
      aria-expanded={isOpen}
      onClick={onClick}
    >
      <Icon svg={calendar} size={26} />
      <b>{day.getDate()}</b>
    </button>
  );
}

/** What the page has said since its last layout, while it was leafed through, is newer. */
export function getShownDay({ shownDate, layout }: WebView): Date {
  // Compared with null because 0 is a valid time, the beginning of the epoch, and must not fall
  // through to the layout.
  if (shownDate !== null) return new Date(shownDate);
  const item = layout?.top_bar.action_items?.find(({ button_type: type }) => type === 'date_picker');
  // The layout counts in seconds and Date in milliseconds: 86400 becomes 86400000, one day after
  // the epoch. A missing date, or one of 0, gives the present moment.
  return item?.date ? new Date(item.date * 1000) : new Date();
}
