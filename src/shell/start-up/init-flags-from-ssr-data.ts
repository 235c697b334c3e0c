/*
 * Hands the flags and helpers found in the server-rendered props to the mail flags library,
 * together with the user's email and the mail API's RPC. Without flags, or with helpers that are
 * no plain object, nothing is initialised.
 */
import { MailApiService } from '@/client/rest';
import { getSsrProps } from '@/config';
import { initMailFlags } from '@/config/helper-flags';
import { isError, isPlainObject } from '@/foundation/guards';
import { coreLoggerDispatchSelfError } from '@/foundation/page';

/** A page that a server has rendered brings the user's helper flags along. */
export async function initFlagsFromSsrData(email: string): Promise<void> {
  const { flags, api_v1_helpers: helpers } = getSsrProps() ?? {};
  if (!flags || !isPlainObject(helpers)) return;
  await initMailFlags(
    { RPC: MailApiService.get().RPC },
    { api_v1_helpers: helpers, flagsMap: flags, activeEmail: email },
    {
      autoSync: true,
      // Thrown values that are not errors are reported as text.
      onError: (error) =>
        coreLoggerDispatchSelfError('flags', isError(error) ? error : String(error), helpers, 'flags_err'),
    },
  );
}
