import { rooms, workshopRooms } from '../sample/company/rooms';
import { toWorld } from './geometry';

/** The only streets that this machine knows: those in which the sample's companies work. */
export const addresses = [...rooms, ...workshopRooms].flatMap(({ address }) => {
  if (!address) return [];
  const [description, latitude, longitude] = address;
  const id = `address-${latitude},${longitude}`;
  const [street = ''] = description.split(',');
  return [{ id, description, street, latitude, longitude, ...toWorld({ latitude, longitude }) }];
});
export type Address = (typeof addresses)[number];
