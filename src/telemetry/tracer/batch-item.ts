/*
 * Turns a stored error into the object the crash service takes, joining the record with the ids of
 * device and session, the uploader's options and what the browser tells of itself. Tags and stack
 * pass through cleanText on the way.
 */
import { cleanText } from '@/foundation/log-cleaners';
import type { TracerErrorRecord } from './error-store';
import { formatTracerDate } from './format-date';
import { getTracerDeviceId, getTracerSessionId } from './ids';
import { TRACER_VERSION } from './page-record';
import { readUserAgent } from './user-agent';

export interface TracerUploaderOptions {
  /** The calendar's token at the crash service. */
  appToken: string;
  /**
   * Used when the record names no version of its own, as is the case for versionCode.
   */
  versionName: string;
  versionCode: number;
  apiHost?: string;
  environment?: string;
}

/** Bytes as text, in pieces that fit into the arguments of one call. */
function toBase64(text: string): string {
  // btoa refuses characters above U+00FF, so the text becomes UTF-8 bytes first.
  const bytes = new TextEncoder().encode(text);
  let binary = '';
  for (let start = 0; start < bytes.length; start += 8192) {
    // 20,000 bytes go in pieces of 8192, 8192 and 3616.
    binary += String.fromCharCode(...bytes.subarray(start, start + 8192));
  }
  return btoa(binary);
}

function getTags(keys: Record<string, unknown>): string[] | undefined {
  // Entries with an empty name are dropped.
  const tags = Object.entries(keys)
    .filter(([name]) => name)
    .map(([name, value]) => cleanText(`${name}=${String(value)}`));
  // An undefined field vanishes from the JSON, where an empty list would stay.
  return tags.length ? tags : undefined;
}

function getPageValues() {
  const { userAgent } = navigator;
  return {
    screenWidth: screen.width,
    screenHeight: screen.height,
    host: location.host,
    screenOrientationAngle: screen.orientation?.angle || undefined,
    userAgent,
    ...readUserAgent(userAgent),
  };
}

/** One error as the crash service takes it. */
export function createBatchItem(record: TracerErrorRecord, options: TracerUploaderOptions) {
  const { type, error, errorStack, timestamp, userId, issueKey, errorEventType, log } = record;
  // Read when the item is built, so a screen turned since the error shows its new angle.
  const page = getPageValues();
  return {
    type,
    uploadBean: {
      environment: options.environment,
      deviceId: getTracerDeviceId(),
      sessionUuid: getTracerSessionId(),
      versionName: record.versionName ?? options.versionName,
      versionCode: record.versionCode ?? options.versionCode,
      tags: getTags(record.keys),
      module: record.module,
      properties: {
        tracerSdkVersion: TRACER_VERSION,
        timestamp,
        date: formatTracerDate(timestamp),
        userId: userId ? String(userId) : undefined,
        issueKey,
        errorEventType,
        ...page,
      },
      osVersion: page.osVersion ?? 'unknown',
      vendor: page.browserName ?? 'unknown',
      device: page.browserVersion ?? 'unknown',
    },
    stackTrace: cleanText(`${error.name}: ${error.message}\n${errorStack}`),
    logsFile: log ? toBase64(log) : undefined,
  };
}
