import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import { useCallback } from 'react';
import { Api } from 'shared/core/backend/api';

/** How an address or a phone number signs in. */
export type AuthenticationFlow = Awaited<ReturnType<typeof Api.getAuthenticationFlow>>;
export type IdentityProvider = Exclude<NonNullable<AuthenticationFlow['provider']>, false>;

const getKey = (identifier: string) => ['authenticationDetails', identifier];

/** A provider that speaks another protocol counts as none. */
export async function getSupportedAuthencationFlow(identifier: string): Promise<AuthenticationFlow> {
  const flow = await Api.getAuthenticationFlow(identifier);
  return !flow.provider || flow.provider.id.startsWith('oidc') ? flow : { ...flow, provider: false };
}

async function fetchAuthenticationFlow(queryClient: QueryClient, identifier: string): Promise<AuthenticationFlow> {
  const flow = await getSupportedAuthencationFlow(identifier);
  queryClient.setQueryData(getKey(identifier), flow);
  return flow;
}

/** Gives the function that asks the back end afresh. Whoever watches the same identifier sees the answer too. */
export function useFetchSSOProvider(): (identifier?: string) => Promise<AuthenticationFlow> {
  const queryClient = useQueryClient();
  return useCallback((identifier = '') => fetchAuthenticationFlow(queryClient, identifier), [queryClient]);
}

/** Doesn't ask again by itself: an answer that changed or failed in between would throw people out of what they do. */
export const useSSOProvider = (identifier: string) =>
  useQuery({
    queryKey: getKey(identifier),
    queryFn: () => getSupportedAuthencationFlow(identifier),
    enabled: identifier !== '',
    networkMode: 'offlineFirst',
    staleTime: Number.POSITIVE_INFINITY,
  });
