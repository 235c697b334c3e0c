import { hasKey, isObject, isString } from '@/foundation/guards';
import type { VexorClient } from '@/foundation/page';
import { isLoggingError } from '../errors';
import type { TracerErrorModule } from './error-module';
import type { TracerSDK } from './tracer-sdk';

export const TRACER_META_PREFIX = 'tracer-meta-';

interface TracerFeatures {
  /** By name, each with its `data`. */
  list?: Record<string, unknown> | unknown[];
}

export interface TracerConfig {
  /** The user's e-mail, or "anon". */
  user: string;
  token: string;
  /** Name and number of the build. */
  build: string;
  pipelineId: number;
  environment: string;
  /** Count sessions. */
  crashFree?: boolean;
  /** Where the crash service is, when not at its usual place. */
  apiHost?: string;
  features?: TracerFeatures;
  /** Texts such as "name_segment". */
  ostrelSegments?: Record<string, unknown>;
  /** No log goes along with the reports when false. */
  log?: boolean;
}

export interface TracerKit {
  TracerSDK: typeof TracerSDK;
  vexor: Pick<VexorClient, 'send'> | null;
  features?: TracerFeatures;
}

/** Features whose names begin so describe the page to whoever reads the reports. */
function getFeatureKeys({ list = {} }: TracerFeatures): Record<string, unknown> {
  const keys: Record<string, unknown> = {};
  for (const [name, feature] of Object.entries(list)) {
    if (!name.startsWith(TRACER_META_PREFIX) || !hasKey(feature, 'data')) continue;
    keys[name.slice(TRACER_META_PREFIX.length)] = isObject(feature.data)
      ? JSON.stringify(feature.data)
      : feature.data;
  }
  return keys;
}

function getSegmentKeys(segments: Record<string, unknown>): Record<string, string> {
  const keys: Record<string, string> = {};
  for (const value of Object.values(segments)) {
    const [name, segment] = isString(value) ? value.split('_') : [];
    if (name && segment) keys[`exp_${name}`] = `segment_${segment}`;
  }
  return keys;
}

export function initTracerSdk(
  config: TracerConfig,
  { TracerSDK: sdk, vexor, features }: TracerKit,
): TracerErrorModule {
  const errors = sdk.initTracerError({
    filterError: (error) => {
      const isOurs = isLoggingError(error);
      if (isOurs) vexor?.send('tracer_sdk_error');
      return isOurs;
    },
  });
  const { token, build, pipelineId, apiHost } = config;
  const options = { appToken: token, versionName: build, versionCode: pipelineId, apiHost };
  sdk.initTracerErrorUploader(options);
  errors.setModule(config.environment);
  errors.setUserId(config.user);
  if (config.crashFree) sdk.initTracerSessionUploader(options);
  errors.setErrorKeys(getFeatureKeys(features ?? {}));
  errors.setErrorKeys(getSegmentKeys(config.ostrelSegments ?? {}));
  if (config.log !== false) sdk.initTracerLog();
  return errors;
}
