/*
 * Turns cleaned records into single lines of text and hands them to a callback. Whether a level is
 * wanted is asked twice: takes answers from what is known at that moment, while apply waits for
 * the setting and has the last word.
 */
import { trimString } from '@/foundation/text';
import { type LayerSetting, LayerSettingReader } from './layer-setting';
import { type AppLogLevel, type LayerRecord, LEVEL_TAGS, type LogLayer } from './log-layer';

export interface MailBridgeLogLayerInit {
  /** Writes a line into the native app's log. */
  sendLog: (text: string) => unknown;
  logLevel: LayerSetting<readonly string[]>;
  /** How much of a line's detail is sent; errors go whole. */
  maxLength: LayerSetting<number>;
  buildVersion: LayerSetting<string>;
}

/** The native app's log, which testers and the support read. */
export class MailBridgeLogLayer implements LogLayer {
  private readonly sendLog: MailBridgeLogLayerInit['sendLog'];
  private readonly logLevel: LayerSettingReader<readonly string[]>;
  private readonly maxLength: LayerSettingReader<number>;
  private readonly buildVersion: LayerSettingReader<string>;

  constructor({ sendLog, logLevel, maxLength, buildVersion }: MailBridgeLogLayerInit) {
    this.sendLog = sendLog;
    this.logLevel = new LayerSettingReader(logLevel);
    this.maxLength = new LayerSettingReader(maxLength);
    this.buildVersion = new LayerSettingReader(buildVersion);
  }

  takes(level: AppLogLevel): boolean {
    // Levels that are still on their way count as wanted, so early lines are queued rather than
    // lost.
    return this.logLevel.peek()?.includes(level) ?? true;
  }

  async apply({ level, plexo }: LayerRecord): Promise<void> {
    if (!(await this.logLevel.get()).includes(level)) return;
    const maxLength = await this.maxLength.get();
    const buildVersion = await this.buildVersion.get();
    // Only the details are cut, never the message.
    const details = plexo.details && level !== 'error' ? trimString(plexo.details, maxLength) : plexo.details;
    const line = `[CLND] [${buildVersion}] ${new Date().toISOString()} ${LEVEL_TAGS[level]}: ${plexo.msg}`;
    // Awaited so that a failed send rejects apply, where the layered logger catches it for this
    // layer alone.
    await this.sendLog(details ? `${line}. ${details}` : line);
  }
}
