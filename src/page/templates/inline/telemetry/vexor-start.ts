import { pageConsole } from '@/foundation/page';
import { attempt } from '../attempt';
import { boot } from '../boot-globals';

declare const $VEXOR_PROJECT: string;
declare const $ACTIVE_EMAIL: string;

const { vexor } = boot;
if (vexor) {
  attempt('Vexor queue config failed:', () => startQueue(vexor));
  attempt('Vexor failed:', () => startRadar(vexor));
}

type Vexor = NonNullable<typeof vexor>;
type Config = Record<string, unknown>;

function startQueue(radar: Vexor): void {
  const override = boot.__APP_CONFIG_OVERRIDES?.vexorQueue;
  const text = getText('__vexor_queue_config__');
  if (text || override) radar.setQueueConfig({ ...(text && JSON.parse(text)), ...override });
}

function startRadar(radar: Vexor): void {
  const own: Config = JSON.parse(getText('__vexor_config__'));
  Object.assign(own, { pgid: boot.pgid, p: $VEXOR_PROJECT, email: $ACTIVE_EMAIL });
  radar.setConfig(getMerged(own));
  radar.send('pk-vexor-ready');
}

function getMerged(own: Config): Config {
  try {
    const override = boot.__APP_CONFIG_OVERRIDES?.vexor;
    const remote = boot.__APP_CONFIG?.ostrel;
    return {
      ...(remote && { o_ss: remote.ShortSegments, o_v: remote.Version }),
      ...own,
      ...override,
      defaultParams: { ...Object(own.defaultParams), ...override?.defaultParams },
    };
  } catch (error) {
    pageConsole.error('Vexor config failed:', error);
    return own;
  }
}

function getText(id: string): string {
  return document.getElementById(id)?.textContent ?? '';
}
