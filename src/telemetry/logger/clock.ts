/** Milliseconds since this page, worker or engine started; engines without that clock give the wall clock. */
export function now(): number {
  return typeof performance === 'object' ? performance.now() : Date.now();
}

/** Two digits, or three when wide. */
export function zeroPad(value: number, width = 1): string {
  const padded = value < 10 ? `0${value}` : String(value);
  return width > 1 && value < 100 ? `0${padded}` : padded;
}

/** Minutes, seconds and milliseconds, as in 07:05.042. */
export function timeFormat(ms: number): string {
  const minutes = Math.floor(ms / 60_000) % 60;
  const seconds = Math.floor(ms / 1000) % 60;
  return `${zeroPad(minutes)}:${zeroPad(seconds)}.${zeroPad(Math.trunc(ms % 1000), 2)}`;
}
