/*
 * Gives buttons a title attribute and lets the shared set-up turn titles into styled hints. The
 * side is asked for through data-title-type, and buttons without it leave the choice to the
 * set-up.
 */
import { useEffect, useState } from 'react';
import { setupStyledTitle } from '@/engagement/styled-title';
import { Button } from '@/kit';
import { Row, Section } from '../section';

const SIDES = [
  ['bottom', 'Снизу'],
  ['right', 'Справа'],
  ['top', 'Сверху'],
  ['left', 'Слева'],
];
/**
 * Holds tags and a bare ampersand on purpose; React writes them into the attribute as plain
 * characters.
 */
const LONG_TITLE =
  'Обсуждение <b>планов</b> & сроков: длинное название переносится и не уходит за край экрана';

/** The calendar has these only outside its touch layout, so the phone never shows them. */
export function StyledTitleSection() {
  // Changes the title of the button just clicked, while the pointer is still over it.
  const [isMuted, setMuted] = useState(false);
  // Passed directly, so whatever it returns is what React takes as the effect's clean-up.
  useEffect(setupStyledTitle, []);
  return (
    <Section id="styled-title" title="Подсказки под мышью">
      <Row name="С четырёх сторон">
        {SIDES.map(([side, name]) => (
          <Button key={side} size="m" mode="secondary" title={`Подсказка: ${name}`} data-title-type={side}>
            {name}
          </Button>
        ))}
      </Row>
      <Row name="Длинный текст; текст, который меняется">
        <Button size="m" mode="secondary" title={LONG_TITLE}>
          Событие
        </Button>
        <Button
          size="m"
          mode="secondary"
          title={isMuted ? 'Включить звук' : 'Выключить звук'}
          onClick={() => setMuted(!isMuted)}
        >
          Звук
        </Button>
      </Row>
    </Section>
  );
}
