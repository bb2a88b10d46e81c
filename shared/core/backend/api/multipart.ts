import { fileHelper } from '../../files/fileHelper';
import type { DeviceFile } from '../../files/modernFile';
import { type Answer, httpsCallableRaw, type Payload } from '../callApi';
import type { CallName } from '../raw/calls';

export type { DeviceFile };

type AppendParts = (form: FormData) => void | Promise<void>;

/** The payload travels as the part "data", beside the parts that `appendParts` adds. */
async function createForm(payload: unknown, appendParts: AppendParts): Promise<FormData> {
  const form = new FormData();
  form.append('data', JSON.stringify(payload));
  await appendParts(form);
  return form;
}

export async function postForm<Name extends CallName>(
  name: Name,
  payload: Omit<Payload<Name>, 'requestId'>,
  appendParts: AppendParts,
  requestId?: string,
): Promise<Answer<Name>> {
  return (await httpsCallableRaw(name, requestId)(await createForm(payload, appendParts))).data;
}

/** Fails when the device doesn't have the file any more. */
export const createFormWithFile = (payload: unknown, file: DeviceFile) =>
  createForm(payload, (form) => fileHelper.addFileToFormData(file, form));

/** With a file of the device. Fails before anything is sent when it's gone. */
export const postWithFile = <Name extends CallName>(name: Name, payload: Payload<Name>, file: DeviceFile) =>
  postForm(name, payload, (form) => fileHelper.addFileToFormData(file, form));
