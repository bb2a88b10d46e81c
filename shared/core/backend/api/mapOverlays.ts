import { givesUpdateTime } from './answers';
import { postForm } from './multipart';

type MapOverlay = { poolId: string; name: string; file: File };

export const mapOverlayApi = {
  addMapOverlay: ({ poolId, name, file }: MapOverlay) =>
    postForm('addMapOverlay', { poolId, name }, (form) => form.append(file.name, file)),
  deleteMapOverlay: givesUpdateTime('deleteMapOverlay'),
};
