/*
 * Queues the deletion of one record, sent under the id of its task.
 */
import { Api } from '../../../backend/api';
import { DeleteOneOperationBuilder } from '../../../offline/builders';

export const deleteOperation = DeleteOneOperationBuilder.create()
  .payload()
  .mutate(({ id }, { id: requestId }) => Api.deleteModularFolder({ requestId, folderId: id }));
