/*
 * Adds and deletes map overlays. The file's name, size and date tell one order from another,
 * because a File turns into {} in JSON and two files would look alike.
 */
import { givesUpdateTime } from './answers';
import { postForm } from './multipart';
import { orderOnce } from './orderOnce';

type MapOverlay = { requestId: string; poolId: string; name: string; file: File };

export const mapOverlayApi = {
  addMapOverlay: orderOnce(
    ({ file, requestId, ...payload }: MapOverlay) =>
      postForm('addMapOverlay', payload, (form) => form.append(file.name, file), requestId),
    ({ file: { name, size, lastModified }, ...order }) => ({ ...order, file: { name, size, lastModified } }),
  ),
  deleteMapOverlay: givesUpdateTime('deleteMapOverlay'),
};
