import { once } from 'es-toolkit';
import { createOpenPromise } from '@/foundation/async';
import { getSearchParams } from './search-params';

export interface NavigateOptions {
  replace?: boolean;
  state?: unknown;
}

export type Navigate = (target: string, options?: NavigateOptions) => void | Promise<void>;
export type SetSearchParams = (params: Record<string, string>, options?: NavigateOptions) => void;

interface RouterFunctions {
  navigate: Navigate;
  setSearchParams: SetSearchParams;
}

/** Lets code outside the screens use the router, whose functions exist only inside them. */
export class NavigationService {
  static readonly get = once(() => new NavigationService());
  /** Leads the user elsewhere, once they agree to lose what is unsaved: before the first screen there is nothing. */
  steer = (go: () => void): void => go();
  private router: RouterFunctions | undefined;
  private readonly ready = createOpenPromise<void>();

  /** Called at every render of the router: the latest functions count. */
  assign(navigate: Navigate, setSearchParams: SetSearchParams): void {
    this.router = { navigate, setSearchParams };
    this.ready.resolve();
  }

  /** Waits until the router is there, in the order of the calls. */
  async navigate(target: string, options?: NavigateOptions): Promise<void> {
    await this.ready.promise;
    await this.router?.navigate(target, options);
  }

  async setSearchParams(params: Record<string, string>, options?: NavigateOptions): Promise<void> {
    await this.ready.promise;
    this.router?.setSearchParams(params, options);
  }

  getSearchParam(name: string): string | undefined {
    return getSearchParams()[name];
  }
}
