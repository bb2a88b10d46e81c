import { files } from 'platform/files';
import { type Answer, httpsCallableRaw, type Payload } from '../callApi';
import type { CallName } from '../raw/calls';

export type DeviceFile = { path: string; filename: string };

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

/** Adds a file of the device as a part that bears its name. Fails before anything is sent when it's gone. */
export const postWithFile = <Name extends CallName>(name: Name, payload: Payload<Name>, file: DeviceFile) =>
  postForm(name, payload, async (form) => {
    if (!(await files.exists(file.path))) throw new Error(`File does not exist: ${file.path}`);
    await files.appendToForm(form, file.filename, file);
  });
