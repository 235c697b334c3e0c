/*
 * Gathers what opens above the page: action sheets, menus, modal windows, a popover and tooltips.
 * Sheets and menus go through one small opener that holds the open flag and hands its content a
 * close function and the button to attach to. The modal windows instead share a single active id,
 * so at most one of them is open. Choices that must outlast a sheet live in the section, and the
 * rest vanish with the sheet.
 */
import { type ReactNode, useRef, useState } from 'react';
import {
  ActionSheet,
  ActionSheetItem,
  Alert,
  Button,
  CellButton,
  IconButton,
  ModalCard,
  ModalPage,
  ModalRoot,
  Paragraph,
  Popover,
  Separator,
  Switch,
  Title,
  Tooltip,
  TooltipBase,
} from '@/kit';
import { Icon24Copy, Icon24Delete, Icon24Download, Icon24Edit, Icon24Info } from '@/kit/icons';
import { Row, Section } from '../section';

/**
 * Twelve numbered paragraphs, enough to make the page taller than a screen. The number also makes
 * each string distinct, which matters because the whole string is used as the React key.
 */
const CLAUSES = Array.from(
  { length: 12 },
  (_, index) => `${index + 1}. Страница может быть длиннее экрана, тогда её содержимое прокручивается.`,
);

export function PopupsSection() {
  // Kept here and not in ReminderChoice, which is unmounted on closing, so the chosen reminder is
  // still ticked when the sheet is opened again.
  const [minutes, setMinutes] = useState('15');
  return (
    <Section id="popups" title="Поверх страницы">
      <Row name="Действия">
        <Opener name="Лист действий">{(close) => <EventActions mode="sheet" onClose={close} />}</Opener>
        <Opener name="Меню">
          {(close, toggle) => <EventActions mode="menu" toggle={toggle} onClose={close} />}
        </Opener>
        <Opener name="Выбор">
          {(close) => <ReminderChoice minutes={minutes} onChange={setMinutes} onClose={close} />}
        </Opener>
        <Opener name="Фильтры">{(close, toggle) => <Filters toggle={toggle} onClose={close} />}</Opener>
      </Row>
      <Dialogs />
      <Row name="Всплывающее">
        <Popover
          aria-label="Скопировать участников"
          role="dialog"
          content={({ onClose }) => (
            <>
              <CellButton before={<Icon24Copy />} onClick={onClose}>
                Скопировать адреса
              </CellButton>
              <CellButton before={<Icon24Download />} onClick={onClose}>
                Скачать таблицей
              </CellButton>
            </>
          )}
        >
          <Button size="m" mode="secondary">
            Участники
          </Button>
        </Popover>
        <Tooltip text="Видно только вам, пока вы не пригласите участников" disableCloseAfterClick>
          <IconButton label="Кто видит событие" onClick={() => {}}>
            <Icon24Info />
          </IconButton>
        </Tooltip>
      </Row>
      <Row name="Подсказки">
        {(['neutral', 'accent', 'white', 'black', 'inversion'] as const).map((appearance) => (
          <TooltipBase
            key={appearance}
            appearance={appearance}
            header={appearance === 'accent' ? 'Заголовок' : undefined}
            text={appearance}
            arrowProps={{ coords: { x: 16 } }}
          />
        ))}
      </Row>
    </Section>
  );
}

/**
 * A button with its popup. The content is a function called only while open, so each opening
 * mounts it afresh and closing drops any state inside it. There is no toggling: the button only
 * opens, and closing is left to the content through the function it receives.
 */
function Opener({
  name,
  children,
}: {
  name: string;
  /**
   * Receives the button's element for placing a menu beside it; sheets ignore this argument. The
   * type allows null because a ref is empty until its element is mounted.
   */
  children: (close: () => void, toggle: HTMLElement | null) => ReactNode;
}) {
  const [isOpen, setIsOpen] = useState(false);
  // Read during render, which works because the popup is drawn only after a click, and by then the
  // button is mounted and the ref filled.
  const toggle = useRef<HTMLElement>(null);
  return (
    <div>
      <Button size="m" mode="secondary" getRootRef={toggle} onClick={() => setIsOpen(true)}>
        {name}
      </Button>
      {isOpen && children(() => setIsOpen(false), toggle.current)}
    </div>
  );
}

/**
 * What Opener can supply to its content. The toggle is optional because a sheet is not anchored to
 * a button, and onClose is required since the popup cannot unmount itself.
 */
interface SheetProps {
  toggle?: HTMLElement | null;
  onClose: () => void;
}

/**
 * The same items in either form, so the two can be compared: mode decides between sheet and menu,
 * and only the menu is given a toggle. The items have no handlers of their own; they show an icon,
 * a subtitle, a disabled state and a destructive one.
 */
function EventActions({ mode, toggle, onClose }: SheetProps & { mode: 'sheet' | 'menu' }) {
  return (
    <ActionSheet mode={mode} toggleRef={toggle} popupOffsetDistance={4} header="Планёрка" onClose={onClose}>
      <ActionSheetItem before={<Icon24Edit />}>Изменить</ActionSheetItem>
      <ActionSheetItem before={<Icon24Copy />} subtitle="Вместе с участниками и напоминаниями">
        Дублировать
      </ActionSheetItem>
      <ActionSheetItem before={<Icon24Download />} disabled>
        Сохранить в файл
      </ActionSheetItem>
      <ActionSheetItem before={<Icon24Delete />} mode="destructive">
        Удалить
      </ActionSheetItem>
    </ActionSheet>
  );
}

interface ReminderChoiceProps extends SheetProps {
  /**
   * Minutes as a string, compared strictly with the values '5', '15' and '60'; a number would
   * leave every item unticked.
   */
  minutes: string;
  onChange: (minutes: string) => void;
}

/**
 * Items act as a radio group under the shared name 'reminder'. The component holds no state:
 * onChange passes the item's value up, and the new minutes come back as a prop to move the tick.
 */
function ReminderChoice({ minutes, onChange, onClose }: ReminderChoiceProps) {
  return (
    <ActionSheet mode="sheet" header="Напомнить" text="Уведомление придёт на телефон" onClose={onClose}>
      {['5', '15', '60'].map((one) => (
        <ActionSheetItem
          key={one}
          selectable
          name="reminder"
          value={one}
          checked={one === minutes}
          onChange={() => onChange(one)}
        >
          За {one} минут
        </ActionSheetItem>
      ))}
    </ActionSheet>
  );
}

/**
 * A menu of independent toggles. autoCloseDisabled keeps it open so that several can be changed in
 * one visit, and the switch is read-only because the click is handled by the whole item.
 */
function Filters({ toggle, onClose }: SheetProps) {
  // The keys are both the labels and the list's order. Each click copies the object and flips one
  // key: pressing Видеосвязь gives both true. Being local, the values return to these whenever the
  // menu is reopened.
  const [filters, setFilters] = useState({ Проектор: true, Видеосвязь: false });
  return (
    <ActionSheet
      mode="menu"
      toggleRef={toggle}
      popupOffsetDistance={4}
      aria-label="Фильтры"
      onClose={onClose}
    >
      {Object.entries(filters).map(([name, isOn]) => (
        <ActionSheetItem
          key={name}
          autoCloseDisabled
          aria-pressed={isOn}
          onClick={() => setFilters({ ...filters, [name]: !isOn })}
          after={<Switch checked={isOn} readOnly />}
        >
          {name}
        </ActionSheetItem>
      ))}
      <Separator wide />
      <ActionSheetItem>Сбросить все</ActionSheetItem>
    </ActionSheet>
  );
}

/**
 * Three kinds of window under one ModalRoot. Each button stores an id that must equal the id of
 * one of the root's children, or nothing would match it.
 */
function Dialogs() {
  // Null means no window is open. One value for all three, so opening one replaces another instead
  // of stacking on it.
  const [active, setActive] = useState<string | null>(null);
  // Shared by the root, the card's button and the alert, so each way out ends in the same state.
  const close = () => setActive(null);
  return (
    <Row name="Окна">
      <Button size="m" mode="secondary" onClick={() => setActive('card')}>
        Карточка
      </Button>
      <Button size="m" mode="secondary" onClick={() => setActive('page')}>
        Страница
      </Button>
      <Button size="m" mode="secondary" onClick={() => setActive('alert')}>
        Вопрос
      </Button>
      <ModalRoot activeModal={active} onClose={close}>
        <ModalCard id="card">
          <Title level="2" Component="h2">
            Обновить часовой пояс?
          </Title>
          <Paragraph Component="p" style={{ margin: '8px 0 20px' }}>
            Сейчас вы в другом часовом поясе. События можно показывать по местному времени.
          </Paragraph>
          <Button size="l" stretched onClick={close}>
            Обновить
          </Button>
        </ModalCard>
        <ModalPage id="page" settlingHeight={80}>
          <Title level="2" Component="h2">
            Условия использования
          </Title>
          {CLAUSES.map((clause) => (
            <Paragraph key={clause} Component="p">
              {clause}
            </Paragraph>
          ))}
        </ModalPage>
        <Alert
          id="alert"
          header="Удалить событие?"
          text="Участники получат письмо об отмене."
          onClose={close}
          actions={[
            { title: 'Удалить', mode: 'destructive' },
            { title: 'Не удалять', mode: 'cancel' },
          ]}
        />
      </ModalRoot>
    </Row>
  );
}
