import { fileHelper } from '../../files/fileHelper';
import type { DeviceFile } from '../../files/modernFile';
import { type Answer, httpsCallableRaw, type Payload } from '../callApi';
import type { CallName } from '../raw/calls';

export type { DeviceFile };

/** The payload travels as the part "data", beside the parts that `appendParts` adds. */
export async function postForm<Name extends CallName>(
  name: Name,
  payload: Payload<Name>,
  appendParts: (form: FormData) => void | Promise<void>,
): Promise<Answer<Name>> {
  const form = new FormData();
  form.append('data', JSON.stringify(payload));
  await appendParts(form);
  return (await httpsCallableRaw(name)(form)).data;
}

/** With a file of the device. Fails before anything is sent when it's gone. */
export const postWithFile = <Name extends CallName>(name: Name, payload: Payload<Name>, file: DeviceFile) =>
  postForm(name, payload, (form) => fileHelper.addFileToFormData(file, form));
