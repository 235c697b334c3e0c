/** "#2688EB" with an opacity, given as a share or in percent. */
export function convertHex(color: string, opacity = 1): string {
  const code = color.replace('#', '');
  const digits = code.length === 3 ? code.replace(/./g, '$&$&') : code;
  const channels = [0, 2, 4].map((start) => Number.parseInt(digits.slice(start, start + 2), 16));
  return `rgba(${channels.join(',')},${opacity > 1 && opacity <= 100 ? opacity / 100 : opacity})`;
}
