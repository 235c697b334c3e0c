import { hasKey } from '@/foundation/guards';
import { ssrFeatureAccessor } from './page-settings';

/* Functions that document templates call. The template runtime adds a record of options as the last argument. */

/** Fails the render for a name that is no setting: a misspelt one must not pass for "off". */
export function defaultValues(name: string): unknown {
  const settings: object = ssrFeatureAccessor();
  if (!hasKey(settings, name)) throw new Error(`В ssrFeatureAccessor не определен ключ ${name}`);
  return settings[name];
}

/** @public */
export function and(...args: unknown[]): boolean {
  return args.slice(0, -1).every(Boolean);
}

/** @public */
export function or(...args: unknown[]): boolean {
  return args.slice(0, -1).some(Boolean);
}

/** @public */
export function not(value: unknown): boolean {
  return !value;
}
