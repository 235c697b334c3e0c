/*
 * Shows the buttons of the kit in fixed rows: first a grid of each appearance in each mode, then
 * rows for sizes, states, icons, width and groups. The grid comes from two tables, while the other
 * rows are written out because each combines props in its own way. Nothing here keeps state, and a
 * click changes nothing in the section.
 */
import { Button, ButtonGroup, type ButtonProps, CellButton, IconButton } from '@/kit';
import {
  Icon24Add,
  Icon24Bell,
  Icon24Camera,
  Icon24Check,
  Icon24Delete,
  Icon24Mail,
  Icon24More,
} from '@/kit/icons';
import { Row, Section } from '../section';

/**
 * Each mode with the label its button carries. A mode added here turns up in every appearance row
 * of the grid, and since it is also the React key, it may stand here only once.
 */
const MODES: [ButtonProps['mode'], string][] = [
  ['primary', 'Основная'],
  ['secondary', 'Вторая'],
  ['tertiary', 'Третья'],
  ['outline', 'Контур'],
  ['link', 'Ссылка'],
];
/**
 * Each of these gets a row of its own, named after it. "overlay" is left out because it is meant
 * to lie on a picture, and the block below the grid shows it on one.
 */
const APPEARANCES: ButtonProps['appearance'][] = [
  'accent',
  'neutral',
  'positive',
  'negative',
  'accent-invariable',
];

/**
 * Five appearances by five modes make 25 buttons in the grid. The mode alone is enough as a key,
 * as keys need to differ only within their own row.
 */
export function ButtonsSection() {
  // The pressed, hovered, loading and disabled looks are set by props, so they stay still to be
  // compared and need no pointer. Buttons with only an icon have no text to be read out, so they
  // carry an aria-label or a label.
  return (
    <Section id="buttons" title="Кнопки">
      {APPEARANCES.map((appearance) => (
        <Row key={appearance} name={`appearance ${appearance}`}>
          {MODES.map(([mode, name]) => (
            <Button key={mode} size="m" mode={mode} appearance={appearance}>
              {name}
            </Button>
          ))}
        </Row>
      ))}
      <div className="gallery__row gallery__picture">
        <ButtonGroup gap="s">
          <Button size="m" appearance="overlay" before={<Icon24Camera width={20} height={20} />}>
            Поверх
          </Button>
          <Button size="m" mode="secondary" appearance="overlay">
            картинки
          </Button>
        </ButtonGroup>
      </div>
      <Row name="Размеры s, m, l">
        <Button size="s">Сохранить</Button>
        <Button size="m">Сохранить</Button>
        <Button size="l">Сохранить</Button>
      </Row>
      <Row name="Нажата, наведена, ждёт, недоступна">
        <Button size="m" activated>
          Нажата
        </Button>
        <Button size="m" hovered>
          Наведена
        </Button>
        <Button size="m" loading>
          Сохранить
        </Button>
        <Button size="m" disabled>
          Недоступна
        </Button>
      </Row>
      <Row name="С иконками, круглые, одна иконка">
        <Button size="m" mode="secondary" before={<Icon24Add width={20} height={20} />}>
          Событие
        </Button>
        <Button
          size="m"
          rounded
          mode="secondary"
          appearance="neutral"
          after={<Icon24Check width={20} height={20} />}
        >
          Готово
        </Button>
        <Button size="m" aria-label="Добавить" before={<Icon24Add width={20} height={20} />} />
      </Row>
      <Row name="Во всю ширину, длинный текст">
        <Button size="l" stretched>
          Пригласить всех участников предыдущей встречи ещё раз
        </Button>
      </Row>
      <Row name="Группа в равных долях">
        <ButtonGroup stretched gap="s">
          <Button size="l" mode="secondary" appearance="positive">
            Иду
          </Button>
          <Button size="l" mode="secondary" appearance="neutral">
            Не иду
          </Button>
          <Button size="l" mode="secondary" appearance="neutral">
            Может быть
          </Button>
        </ButtonGroup>
      </Row>
      <Row name="Только иконка">
        <IconButton label="Напоминания" onClick={() => {}}>
          <Icon24Bell />
        </IconButton>
        <IconButton label="Ещё" activated onClick={() => {}}>
          <Icon24More />
        </IconButton>
        <IconButton label="Удалить" disabled onClick={() => {}}>
          <Icon24Delete />
        </IconButton>
      </Row>
      <div className="gallery__list">
        <CellButton before={<Icon24Mail />} onClick={() => {}}>
          Написать всем участникам
        </CellButton>
        <CellButton before={<Icon24Bell />} after={<Icon24Check />} onClick={() => {}}>
          Напомнить за 15 минут
        </CellButton>
      </div>
    </Section>
  );
}
