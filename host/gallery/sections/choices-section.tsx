/*
 * Lays out switches, checkboxes, radio buttons and chips to be tried by hand. The switches and
 * checkboxes keep their own state, which starts from defaultChecked, while the radios and chips
 * are drawn from two state values held by the section.
 */
import { useState } from 'react';
import { Checkbox, Chip, Flex, Radio, Switch } from '@/kit';
import { Icon24Plane, Icon24Receipt, Icon24Ticket } from '@/kit/icons';
import { Row, Section } from '../section';

/**
 * Each string serves as the React key, the radio's value and its label, so no two may be equal.
 */
const RANGES = ['Только это событие', 'Это и последующие события', 'Все события'];
const KINDS = [
  { name: 'Поездки', Icon: Icon24Plane },
  { name: 'Мероприятия', Icon: Icon24Ticket },
  { name: 'Подписки и счета', Icon: Icon24Receipt },
];

export function ChoicesSection() {
  const [range, setRange] = useState(RANGES[0]);
  // Name of the one selected chip, or undefined for none; the initial value has to equal a name in
  // KINDS. Clicking the selected chip clears it: from 'Поездки', a click on the same chip gives
  // undefined, and a click on 'Подписки и счета' moves the selection there.
  const [kind, setKind] = useState<string | undefined>('Поездки');
  return (
    <Section id="choices" title="Выбор">
      <Row name="Переключатели">
        <Switch aria-label="Включён" defaultChecked />
        <Switch aria-label="Выключен" />
        <Switch aria-label="Включён, недоступен" defaultChecked disabled />
        <Switch aria-label="Выключен, недоступен" disabled />
      </Row>
      <Row name="Флажки">
        <Flex direction="column">
          <Checkbox defaultChecked>Весь день</Checkbox>
          <Checkbox>Участники могут приглашать других участников и менять событие</Checkbox>
          <Checkbox defaultChecked disabled>
            Недоступен
          </Checkbox>
        </Flex>
      </Row>
      <Row name="Одно из нескольких">
        <Flex direction="column" role="radiogroup" aria-label="Какие события изменить">
          {RANGES.map((one) => (
            <Radio key={one} name="range" value={one} checked={one === range} onChange={() => setRange(one)}>
              {one}
            </Radio>
          ))}
        </Flex>
      </Row>
      <Row name="Фишки">
        {KINDS.map(({ name, Icon }) => (
          <Chip
            key={name}
            hasCloseMark
            selected={name === kind}
            before={<Icon width={20} height={20} />}
            onClick={() => setKind(name === kind ? undefined : name)}
          >
            {name}
          </Chip>
        ))}
      </Row>
    </Section>
  );
}
