/*
 * Puts text inputs, selects, spinners, skeletons and links side by side in their various states.
 * The reminder select is controlled by the section's only state, and the other fields are left to
 * keep their own values. Two option lists at module level are shared by several selects, so a
 * change to one list shows up in each select that takes it.
 */
import { useState } from 'react';
import {
  CustomSelect,
  CustomSelectOption,
  Input,
  Link,
  NativeSelect,
  Select,
  Skeleton,
  Spinner,
  Text,
} from '@/kit';
import { Icon24Clock, Icon24Search } from '@/kit/icons';
import { Row, Section } from '../section';

/**
 * Values are minutes: a day is 24 * 60 = 1440 and a week is 7 * 1440 = 10080. The disabled entry
 * and the overlong last label are there to show how a select draws them.
 */
const REMINDERS = [
  { value: 5, label: 'За 5 минут' },
  { value: 15, label: 'За 15 минут' },
  { value: 60, label: 'За час' },
  { value: 1440, label: 'За день' },
  { value: 2880, label: 'За два дня', disabled: true },
  { value: 10080, label: 'За неделю, чтобы успеть подготовиться и ничего не забыть' },
];
/**
 * The label doubles as the value, so a default is given as the city's name, as the office select
 * does with 'Москва'.
 */
const CITIES = [
  'Москва',
  'Санкт-Петербург',
  'Новосибирск',
  'Екатеринбург',
  'Королёв',
  'Орёл',
  'Владивосток',
].map((label) => ({ value: label, label }));

/**
 * The city select's renderOption takes option out of the props before spreading the rest, so that
 * the object is not handed on to CustomSelectOption. The loading select gets an empty list
 * together with fetching, which shows the state before any options have arrived.
 */
export function FieldsSection() {
  // A string, though the options carry numbers, because event.target.value is read back as a
  // string: choosing the hour stores '60', not 60.
  const [reminder, setReminder] = useState('15');
  return (
    <Section id="fields" title="Поля">
      <Row name="Ввод">
        <div className="gallery__fields">
          <Input aria-label="Название" placeholder="Название события" />
          <Input aria-label="Поиск" before={<Icon24Search />} defaultValue="Планёрка" />
          <Input aria-label="С ошибкой" status="error" defaultValue="25:70" />
          <Input aria-label="Верно" status="valid" defaultValue="12:30" after={<Icon24Clock />} />
          <Input aria-label="Недоступно" disabled defaultValue="Недоступно" />
          <Input aria-label="Без рамки" mode="plain" placeholder="Без рамки" />
        </div>
      </Row>
      <Row name="Список, нарисованный китом">
        <div className="gallery__fields">
          <CustomSelect
            aria-label="Напоминание"
            data-testid="select"
            options={REMINDERS}
            value={reminder}
            onChange={(event) => setReminder(event.target.value)}
          />
          <CustomSelect
            aria-label="Город"
            data-testid="search-select"
            options={CITIES}
            searchable
            allowClearButton
            placeholder="Найти город"
            dropdownOffsetDistance={4}
            renderOption={({ option, ...rest }) => <CustomSelectOption {...rest} description="Россия" />}
          />
          <CustomSelect aria-label="Загрузка" options={[]} placeholder="Загрузка..." fetching />
          <CustomSelect aria-label="Недоступен" options={REMINDERS} defaultValue={60} disabled />
          <CustomSelect aria-label="Без рамки" options={REMINDERS} defaultValue={60} selectType="accent" />
        </div>
      </Row>
      <Row name="Список платформы, и тот из двух, что подходит устройству">
        <div className="gallery__fields">
          <NativeSelect aria-label="Доступ" placeholder="Выберите доступ">
            <option value="view">Просмотр</option>
            <option value="edit">Редактирование</option>
          </NativeSelect>
          <Select aria-label="Офис" options={CITIES} defaultValue="Москва" />
        </div>
      </Row>
      <Row name="Ожидание">
        <Spinner size="small" />
        <Spinner />
        <Spinner size="medium" />
        <Spinner size="large" />
      </Row>
      <Row name="Пока загружается">
        <Skeleton width="75%" />
        <Skeleton width="35%" noAnimation />
      </Row>
      <Text>
        Подробности по <Link href="#fields">ссылке в тексте</Link> или{' '}
        <Link onClick={() => {}}>кнопке в тексте</Link>.
      </Text>
    </Section>
  );
}
