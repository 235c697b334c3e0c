import type { BootGlobals } from '../boot-globals';

const timeoutMs = 10_000;

interface SignOnAddresses {
  authUrl: string;
  accountUrl: string;
  pageUrl: string;
}

interface SignOn extends SignOnAddresses {
  /** Against forged sign-ons. */
  actToken?: string;
  bridge: BootGlobals['ZuntalBridge'];
  sendStatistic: (name: string, dwh: Record<string, unknown>) => void;
  navigate: (url: string) => void;
}

/** Ends in one navigation: to the silent sign-on with the messenger's token, else to the usual one. */
export async function signOnWithMessenger(signOn: SignOn): Promise<void> {
  const { bridge, actToken = '', pageUrl, navigate } = signOn;
  const { authOrigin, fallbackUrl } = getAddresses(signOn);
  const runtimeCid = String(Math.random()).slice(2);
  const count = (name: string, detail?: object) => signOn.sendStatistic(name, { ...detail, runtimeCid });

  const completeLoading = async () =>
    bridge?.send('LoadingCompleted', { ok: true }).then(
      () => count('zuntal-bridge-init'),
      (error: unknown) => count('zuntal-bridge-init-error', { error }),
    );
  let hasGivenUp = false;
  const giveUp = (statistic: string, detail?: object) => {
    if (hasGivenUp) return;
    hasGivenUp = true;
    count(statistic, detail);
    clearTimeout(timer);
    void completeLoading();
    navigate(fallbackUrl);
  };
  // It runs until the page leaves: the messenger may fall silent at its second message, too.
  const timer = setTimeout(() => giveUp('zuntal-timeout'), timeoutMs);

  if (!bridge) return giveUp('zuntal-no-bridge');
  try {
    count('zuntal-getauth');
    const token = await bridge.send('GetAuth', null);
    if (!token) return giveUp('zuntal-no-token');
    count('zuntal-getauth-success');
    await completeLoading();
    if (hasGivenUp) return;
    clearTimeout(timer);
    const query = { silent_token: String(token), act_token: actToken, page: pageUrl, fail: fallbackUrl };
    navigate(`${authOrigin}/api/v1/silent_auth/sso?${new URLSearchParams(query)}`);
  } catch (error) {
    giveUp('zuntal-get-auth-error', { error });
  }
}

function getAddresses({ authUrl, accountUrl, pageUrl }: SignOnAddresses) {
  const authOrigin = new URL(authUrl, pageUrl).origin;
  const withPageQuery = (address: string, params: Record<string, string>) => {
    const query = new URL(pageUrl).searchParams;
    for (const [name, value] of Object.entries(params)) query.set(name, value);
    return `${address}?${query}`;
  };
  const checkUrl = `${authOrigin}/sdc`;
  const loginUrl = withPageQuery(`${accountUrl}/login`, { page: withPageQuery(checkUrl, { from: pageUrl }) });
  return { authOrigin, fallbackUrl: withPageQuery(checkUrl, { from: pageUrl, fail: loginUrl }) };
}
