export interface UserAgentFacts {
  browserName?: string;
  browserVersion?: string;
  osFamily?: string;
  osVersion?: string;
  osArchitecture?: string;
}

type Patterns = readonly (readonly [name: string, pattern: RegExp])[];

// Browsers also name those that they imitate: the more particular ones come first.
const browsers: Patterns = [
  ['Edge', /Edg(?:e|A|iOS)?\/([\d.]+)/],
  ['Opera', /(?:OPR|Opera)\/([\d.]+)/],
  ['Samsung Internet', /SamsungBrowser\/([\d.]+)/],
  ['Firefox', /(?:Firefox|FxiOS)\/([\d.]+)/],
  ['Chrome WebView', /; wv\).*Chrome\/([\d.]+)/],
  ['Chrome', /(?:Chrome|CriOS)\/([\d.]+)/],
  ['Safari', /Version\/([\d.]+).*Safari/],
  ['WebKit', /AppleWebKit\/([\d.]+)/],
];

const systems: Patterns = [
  ['Android', /Android ?([\d.]*)/],
  ['iOS', /(?:iPhone|iPad|iPod).*? OS ([\d_]+)/],
  ['Windows', /Windows NT ([\d.]+)/],
  ['macOS', /Mac OS X ([\d_.]+)/],
  ['Linux', /Linux()/],
];

const architectures: Patterns = [
  ['arm64', /aarch64|arm64/i],
  ['arm', /\barm/i],
  ['amd64', /x86_64|x64|Win64|WOW64/],
  ['ia32', /i[36]86|x86/],
];

function find(patterns: Patterns, userAgent: string): { name?: string; version?: string } {
  for (const [name, pattern] of patterns) {
    const match = pattern.exec(userAgent);
    if (match) return { name, version: match[1]?.replace(/_/g, '.') || undefined };
  }
  return {};
}

/**
 * The few facts that crash reports are sorted by. The text itself is sent along, so that rare browsers need no rule
 * here: a whole parser would double the size of the document's scripts.
 */
export function readUserAgent(userAgent: string): UserAgentFacts {
  const browser = find(browsers, userAgent);
  const system = find(systems, userAgent);
  return {
    browserName: browser.name,
    browserVersion: browser.version,
    osFamily: system.name,
    osVersion: system.version,
    osArchitecture: find(architectures, userAgent).name,
  };
}
