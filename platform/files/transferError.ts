/** Why a file did not get from one side to the other. What "network" stopped may be tried again later. */
export class TransferError extends Error {
  override name = 'TransferError';
  constructor(
    readonly kind: 'network' | 'refused',
    message: string,
    /** The other side's answer, when it refused. */
    readonly status?: number,
    options?: ErrorOptions,
  ) {
    super(message, options);
  }
}
