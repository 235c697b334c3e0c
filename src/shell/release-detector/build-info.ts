import { getMember, getMemberText, hasKey, isNumber } from '@/foundation/guards';

export interface BuildInfo {
  build: string;
  buildTime: number;
}

/** What is missing is empty. */
export function readBuild(value: unknown): BuildInfo {
  return {
    build: getMemberText(value, 'build'),
    buildTime: hasKey(value, 'buildTime') && isNumber(value.buildTime) ? value.buildTime : 0,
  };
}

/** The build that the server-rendered props name. */
export function parseBuildInfo(props: unknown): BuildInfo {
  return readBuild(getMember(props, 'buildInfo'));
}
