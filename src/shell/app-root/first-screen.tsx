/*
 * Draws a plain page of facts: today's date, the user, the theme and the state of the native
 * bridge. Two hooks supply what changes, the theme from bridge events and the check from a timed
 * read, and each change redraws the list. Small components lay out the facts, and all labels come
 * from one table of messages.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { superappConfig } from '@/config';
import { formatMessage, LOCALE, type Message } from '@/foundation/messages';
import { MailCoreBridge } from '@/storage/bridge';
import styles from './first-screen.module.css';
import { type BridgeCheck, useBridgeCheck } from './use-bridge-check';

/**
 * Some keys double as values: 'light' and 'dark' are looked up by theme, and 'waiting', 'silent'
 * and 'absent' by the state of the check. Renaming one means renaming the other.
 */
const messages = {
  user: { id: 'firstScreen.user', defaultMessage: 'Пользователь' },
  noUser: { id: 'firstScreen.noUser', defaultMessage: 'не указан' },
  theme: { id: 'firstScreen.theme', defaultMessage: 'Тема' },
  light: { id: 'firstScreen.theme.light', defaultMessage: 'светлая' },
  dark: { id: 'firstScreen.theme.dark', defaultMessage: 'тёмная' },
  bridge: { id: 'firstScreen.bridge', defaultMessage: 'Приложение' },
  waiting: { id: 'firstScreen.bridge.waiting', defaultMessage: 'ждём ответа…' },
  answered: { id: 'firstScreen.bridge.answered', defaultMessage: 'отвечает за {time} мс' },
  silent: { id: 'firstScreen.bridge.silent', defaultMessage: 'не отвечает' },
  absent: { id: 'firstScreen.bridge.absent', defaultMessage: 'страница открыта без него' },
} satisfies Record<string, Message>;

/** What the calendar knows right after its start: today, the user, the theme and that the native side answers. */
export function FirstScreen() {
  const theme = useNativeTheme();
  const check = useBridgeCheck();
  // An effect runs after the screen is in the document, so the spinner does not give way to an
  // empty page.
  useEffect(() => MailCoreBridge.get().hideSpinner(), []);
  return (
    <main className={styles.screen} data-theme={theme}>
      <Today date={new Date()} />
      <dl className={styles.facts}>
        <Fact name={messages.user} value={<User email={superappConfig.SUPERAPP_USER_EMAIL} />} />
        <Fact name={messages.theme} value={formatMessage(messages[theme])} />
        <Fact name={messages.bridge} value={describe(check)} isGood={check.state === 'answered'} />
      </dl>
    </main>
  );
}

function Today({ date }: { date: Date }) {
  // Month and weekday are asked for separately, so each can have its own element and style.
  const write = (options: Intl.DateTimeFormatOptions) => date.toLocaleDateString(LOCALE, options);
  return (
    <p className={styles.today}>
      <span className={styles.month}>{write({ month: 'long' })}</span>
      <span className={styles.day}>{date.getDate()}</span>
      <span className={styles.weekday}>{write({ weekday: 'long' })}</span>
    </p>
  );
}

/** A long address breaks before its host, not in the middle of a word. */
function User({ email }: { email: string | null }) {
  // Null and an empty address both read as "not given".
  if (!email) return formatMessage(messages.noUser);
  // With four characters before the '@', at is 4: the first slice ends there and the second begins
  // with the '@' itself.
  const at = email.indexOf('@');
  return (
    <>
      {email.slice(0, at)}
      <wbr />
      {email.slice(at)}
    </>
  );
}

function Fact({ name, value, isGood = false }: { name: Message; value: ReactNode; isGood?: boolean }) {
  return (
    <div className={styles.fact}>
      <dt className={styles.name}>{formatMessage(name)}</dt>
      <dd className={isGood ? styles.goodValue : styles.value}>{value}</dd>
    </div>
  );
}

function describe(check: BridgeCheck): string {
  // Leaves only the answered state below, the one that carries a time.
  if (check.state !== 'answered') return formatMessage(messages[check.state]);
  // Whole milliseconds are enough here: 12.6 is shown as 13.
  return formatMessage(messages.answered, { time: Math.round(check.tookMs) });
}

/** The injected theme, and after it what the person chooses in the native app. */
function useNativeTheme(): 'light' | 'dark' {
  // Read for the first render only; later changes come through the subscription.
  const [theme, setTheme] = useState(superappConfig.SUPERAPP_THEME);
  // What subscribe returns becomes the effect's clean-up. The payload is turned into text, as its
  // type is not relied on.
  useEffect(() => MailCoreBridge.get().subscribe('SetTheme', (payload) => setTheme(String(payload))), []);
  // Anything but 'dark' counts as light, so an unknown or absent theme still finds its message.
  return theme === 'dark' ? 'dark' : 'light';
}
