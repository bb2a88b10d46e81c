export { CountryPicker } from './CountryPicker';
export { getDeviceDialCode, useCarrierCountry, useCountryCodes, useDeviceDialCode } from './countryCodes';
export { ZCodeInput } from './ZCodeInput';
