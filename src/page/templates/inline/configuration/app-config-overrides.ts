import { attempt } from '../attempt';
import { boot } from '../boot-globals';

/** Only the packaged page knows the user from the native side; a server writes the address itself. */
declare const $IS_BUNDLE: boolean;

attempt('__APP_CONFIG_OVERRIDES failed:', () => {
  boot.__APP_CONFIG_OVERRIDES = {};
  const overrides = boot.__APP_CONFIG_OVERRIDES;

  attempt('vexor override failed:', () => {
    const { vexor, vexorQueue } = getExisting(boot.__CLND_CONFIG, '__CLND_CONFIG').vexorCfgOver;
    if ($IS_BUNDLE) vexor.defaultParams.email = getUserEmail();
    Object.assign(overrides, { vexor, vexorQueue });
  });

  attempt('coreKeeper override failed:', () => {
    overrides.coreKeeper = { timespent: $IS_BUNDLE ? { login: getUserEmail() } : {} };
  });
});

function getUserEmail(): string | undefined {
  return getExisting(boot.__INJECTED_APP_CONFIG__?.config, 'The app configuration').userEmail;
}

function getExisting<Value>(value: Value | undefined, name: string): Value {
  if (!value) throw new Error(`${name} is missing`);
  return value;
}
