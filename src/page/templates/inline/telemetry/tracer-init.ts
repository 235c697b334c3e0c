import { attempt } from '../attempt';
import { boot } from '../boot-globals';

attempt('tracer init error', () => {
  const text = document.getElementById('__tracer_config__')?.textContent;
  const override = boot.__APP_CONFIG_OVERRIDES?.tracer;
  if (text || override) start({ ...(text && JSON.parse(text)), ...override });
});

function start(config: Record<string, unknown>): void {
  if (!boot.initTracer) throw new Error('The tracer is missing');
  boot.initTracer(config);
}
