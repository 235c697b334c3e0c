import { getRuntimeEnv } from '@/config';

/** Tells lines of the workers from those of the page. */
export function withEnvPrefix(msg: string, prefix?: string): string {
  const text = prefix ? `${prefix} ${msg}` : msg;
  const env = getRuntimeEnv();
  return env === 'window' ? text : `[${env.toUpperCase()}] ${text}`;
}
