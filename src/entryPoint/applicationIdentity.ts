/** `name` is the key under which the phone's shell starts the interface. */
export const applicationIdentity = { name: 'Zelfor', displayName: 'Zelfor' } as const;
