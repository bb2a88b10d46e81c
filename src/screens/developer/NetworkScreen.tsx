/*
 * Shows which countries the carrier and the device report, and what the store knows of the
 * network.
 */
import { useSelector } from 'react-redux';
import { useCarrierCountry } from 'shared/components/auth/country';
import { selectNetwork } from 'shared/core/modules/app';
import { getDeviceCountry } from 'shared/core/runtime/device';
import { Text } from 'shared/uiKit';
import type { ScreenRecord } from 'src/navigation';
import { DeveloperPage } from './DeveloperPage';
import { writeValue } from './writeValue';

export function NetworkScreenComponent() {
  const carrierCountry = useCarrierCountry();
  // Changes of the network draw the page again. The device's country is no subscription: it is
  // asked for anew at each render.
  const network = useSelector(selectNetwork);
  return (
    <DeveloperPage>
      <Text>Carrier country: {carrierCountry}</Text>
      <Text>Device country: {getDeviceCountry()}</Text>
      <Text>Network: {writeValue(network, { indented: true })}</Text>
    </DeveloperPage>
  );
}

export const NetworkScreen: ScreenRecord = { Component: NetworkScreenComponent };
