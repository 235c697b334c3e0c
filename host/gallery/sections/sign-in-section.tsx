/*
 * Tries the browser sign-in against a local provider: signing in by several modes, asking for a
 * token and signing out. On mount it fetches the provider's host, builds the SDK and initialises
 * it; until that is done the action buttons stay disabled. Login and token answers both end up in
 * one status line, so it shows whichever came last.
 */
import { useEffect, useState } from 'react';
import {
  AUTH_CONNECTED,
  type AuthAnswer,
  BUTTON_CLASSNAME,
  type LoginMode,
  type LoginState,
  MODE_DEFAULT,
  MODE_EMBEDDED,
  MODE_ONETAP,
  OAuthLoginSdk,
} from '@/engagement/login-sdk';
import { Button, Text } from '@/kit';
import { Row, Section } from '../section';

const PROVIDER_CONTROL = '/host/control/sign-in';

const WAYS: [string, LoginMode][] = [
  ['В окне', MODE_DEFAULT],
  ['Поверх страницы', MODE_EMBEDDED],
  ['В одно касание', MODE_ONETAP],
];

/**
 * Also called with no user, which is how a signed-out state is told apart.
 */
const describeLogin = ({ user }: LoginState) => (user ? `Вы вошли как ${user.email}` : 'Вход не выполнен');
/**
 * Any status other than AUTH_CONNECTED reads as no token.
 */
const describeAuth = ({ status }: AuthAnswer) =>
  status === AUTH_CONNECTED ? 'Токен получен' : 'Токен не выдан';

/** The calendar on a phone has its tokens from the native app, so this is the place to try the browser's sign-in. */
export function SignInSection() {
  const [sdk, setSdk] = useState<OAuthLoginSdk>();
  const [outcome, setOutcome] = useState('Вход не выполнен');
  const [log, setLog] = useState('');

  // Runs after the first commit, so the container with BUTTON_CLASSNAME is already in the page
  // when init is called.
  useEffect(() => {
    async function connect(): Promise<void> {
      const host = await (await fetch(PROVIDER_CONTROL)).text();
      const made = new OAuthLoginSdk({ host, pixelUrl: '/host/api/utils/vexor/update' });
      made.init({ clientId: 'gallery', onlogin: (state) => setOutcome(describeLogin(state)) });
      // Stored only after init, so no button can reach an SDK that is not yet initialised.
      setSdk(made);
    }
    // Catches a failed request as well as an error thrown while building or initialising the SDK;
    // the buttons then stay disabled.
    connect().catch(() => setOutcome('Сервер входа недоступен'));
  }, []);

  // Ends the provider's session first and the SDK's second; if the request fails, logout is not
  // reached.
  async function signOut(): Promise<void> {
    await fetch(PROVIDER_CONTROL, { method: 'DELETE' });
    sdk?.logout();
  }

  // Hands the SDK to run once it exists; the check in onClick also narrows the type, which
  // disabled alone would not do.
  const action = (name: string, run: (ready: OAuthLoginSdk) => unknown) => (
    <Button key={name} size="l" mode="secondary" disabled={!sdk} onClick={() => sdk && run(sdk)}>
      {name}
    </Button>
  );

  return (
    <Section id="sign-in" title="Вход в браузере">
      <Row name="Состояние">
        <Text role="status">{outcome}</Text>
      </Row>
      <Row name="Войти">
        {WAYS.map(([name, mode]) => action(name, (ready) => ready.login(undefined, { mode })))}
      </Row>
      <Row name="Кнопка сервера входа">
        <div className={`${BUTTON_CLASSNAME} gallery__login-button`} />
      </Row>
      <Row name="После входа токен выдаётся без вопросов">
        {action('Запросить токен', (ready) => ready.auth((answer) => setOutcome(describeAuth(answer))))}
        {action('Выйти везде', signOut)}
      </Row>
      <Row name="Что происходило">
        {action('Показать журнал', (ready) => setLog(JSON.stringify(ready.getRuntimeLog())))}
        <Text role="log" className="gallery__log">
          {log}
        </Text>
      </Row>
    </Section>
  );
}
