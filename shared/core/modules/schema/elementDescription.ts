/*
 * Edits the text, image and document that describe an element of a schema, both in the local
 * schema and at the back end. The local part finds the element in the section tree and replaces
 * its description in place, while the sending part uploads new files before the call that refers
 * to them.
 */
import { Api } from '../../backend/api';
import type { FileReference } from '../../domain/attachment';
import type { Schema } from '../../domain/schema';
import { ZSchemaUtils } from '../../domain/schema';
import { fileUpload } from '../../files/fileUpload';
import type { DeviceFile } from '../../files/modernFile';
import { EditOneOperationBuilder } from '../../offline/builders';

/** What is left out stays as it is; null removes a file. */
type DescriptionEdition = { text?: string | null; image?: DeviceFile | null; document?: DeviceFile | null };

function showFile(former: FileReference | undefined, file: DeviceFile | null | undefined): FileReference | undefined {
  if (file === undefined) return former;
  // A new file is shown from its path on the device, as it needn't be uploaded yet.
  return file ? { downloadUrl: file.path, filename: file.filename } : undefined;
}

export function optimisticEditSchemaElementDescription(
  { rootSection }: Schema,
  elementKey: string,
  { text, image, document }: DescriptionEdition,
): void {
  const element = ZSchemaUtils.findElement(rootSection, elementKey);
  if (!element) return;
  const { description } = element;
  // An empty text replaces the former one, while null and undefined both keep it.
  element.description = {
    text: text ?? description?.text ?? '',
    image: showFile(description?.image, image),
    document: showFile(description?.document, document),
  };
}

export const editElementDescriptionOperation = EditOneOperationBuilder.create<Schema>()
  .payload<{ id: string; elementKey: string; description: DescriptionEdition; userId: string }>()
  .expected((schema, { elementKey, description }) =>
    optimisticEditSchemaElementDescription(schema, elementKey, description),
  )
  .mutate(async ({ id: schemaId, elementKey, description: { text, image, document }, userId }, _task, once) => {
    // Each file has its own name for once, so image and document are told apart. Null and
    // undefined pass through unchanged, which lets the call distinguish removal from no change.
    const upload = (name: string, file: DeviceFile | null | undefined) =>
      file ? once(name, () => fileUpload.uploadToUserSpace(file, userId)) : file;
    return Api.editSchemaElementDescription({
      schemaId,
      elementKey,
      text: text ?? undefined,
      image: await upload('image', image),
      document: await upload('document', document),
    });
  });
