/*
 * Subscribes to the links that the host sends, parses each into a `URL` and gives it to the first
 * handler that accepts it. `get` keeps one instance, but `setup` subscribes anew at each call, so
 * it should be called once.
 */
import { once } from 'es-toolkit';
import { tryOr } from '@/foundation/functions';
import { hasKey, isString } from '@/foundation/guards';
import { locationService } from '@/navigation';
import { BraldenSuperappAction, braldenSuperappBridge } from '@/storage/bridge';
import { AppLogger, logFailure } from '@/telemetry/logger';
import { DefaultDeeplinkHandler, SettingsDeeplinkHandler } from './deeplink-handlers';

/** Opens the links that the super-app hands to the running calendar. */
export class DeeplinkInterceptor {
  static readonly get = once(() => new DeeplinkInterceptor());

  /** The first that matches takes the link. */
  private readonly handlers = [SettingsDeeplinkHandler, DefaultDeeplinkHandler];

  setup(): void {
    braldenSuperappBridge
      .subscribe(BraldenSuperappAction.InterceptDeeplink, (event) => {
        if (hasKey(event, 'url') && isString(event.url)) this.open(event.url);
      })
      .catch(logFailure('[DeeplinkInterceptor#setup] failed to subscribe'));
  }

  private open(link: string): void {
    const url = tryOr(() => new URL(link, locationService.origin), undefined);
    if (url) this.handlers.find((handler) => handler.match(url))?.handle(url);
    else AppLogger.get().warn('[DeeplinkInterceptor] deeplink dropped', { reason: 'not an address' });
  }
}
