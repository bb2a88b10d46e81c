import { getAppDeepLinkIdentifier } from 'shared/core/runtime/device';
import { getEnvironment } from 'shared/core/runtime/environment';

const getProjectId = () => getEnvironment().FIREBASE.APP_CONFIG.projectId;

/** The forms have a hidden field for each deployment, so that one account serves them all. */
const fieldNames: Readonly<Record<string, string>> = {
  'zelfor-prod': 'zelfor_id',
  'zelfor-preprod': 'zelfor_id_preprod',
  'zelfor-dev': 'zelfor_id_dev',
};

const getKizeoZelforFieldName = () => fieldNames[getProjectId()] ?? 'zelfor_id_sandbox';

type FromRoom = { roomId: string; userId: string };

/** Opens the form. What is saved there comes back by a link to the room, in which the app puts the data's id. */
export function buildKizeoLink(kizeoFormId: string, { roomId, userId }: FromRoom): string {
  const wayBack = `${getAppDeepLinkIdentifier()}conversations/${roomId}?kizeoFormId=${kizeoFormId}&kizeoDataId=__ID__`;
  const sender = `${getKizeoZelforFieldName()}=${encodeURIComponent(`${userId}@${roomId}`)}`;
  return `kizeoforms://--/forms/${kizeoFormId}?${sender}&_cb=${encodeURIComponent(wayBack)}`;
}

/** This app wants its ids as they are. */
export function buildDaxiumLink(formId: string, { poolId, roomId, userId }: FromRoom & { poolId: string }): string {
  const [, idInApp = ''] = formId.split('@');
  return `daxium-air://editor/create/${idInApp}?zelfor_id=${poolId}@${userId}@${roomId}`;
}
