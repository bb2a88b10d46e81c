/*
 * Describes the changes to planning resources as offline operations, each with the state it is
 * expected to lead to and the ResourceAPI call that sends it. Edits find their resource by id,
 * which the calls take as resourceId.
 */
import { CreateOneOperationBuilder, EditOneOperationBuilder } from '../../../offline/builders';
import { ResourceAPI } from '../api';
import type { PlanningResource, ResourceIcon } from '../types';

const edit = () => EditOneOperationBuilder.create<PlanningResource>();

/**
 * The payload refers to no other resource that could still have a provisional id, so replaceId has
 * nothing to do. The pool is needed by the call but is not kept on the resource.
 */
export const resourceOperations = {
  create: CreateOneOperationBuilder.create<PlanningResource>()
    .payload<{ poolId: string; name: string; icon: ResourceIcon }>({ replaceId() {} })
    .expected(({ id, name, icon }) => {
      // Read once, so that createdAt and updatedAt are exactly equal.
      const now = new Date();
      return { type: 'named', id, name, icon, createdAt: now, updatedAt: now, enabled: true, archived: false };
    })
    .mutate(async ({ poolId, name, icon }) => (await ResourceAPI.createResource({ poolId, name, icon })).id),

  enable: edit()
    .payload<{ id: string; enabled: boolean }>()
    .expected((resource, { enabled }) => {
      resource.enabled = enabled;
    })
    .mutate(({ id: resourceId, enabled }) => ResourceAPI.enableResource({ resourceId, enabled })),

  /** Members go by their own names. */
  editName: edit()
    .payload<{ id: string; name: string }>()
    .expected((resource, { name }) => {
      if (resource.type === 'named') resource.name = name;
    })
    .mutate(({ id: resourceId, name }) => ResourceAPI.editNamedResourceName({ resourceId, name })),

  editIcon: edit()
    .payload<{ id: string; icon: ResourceIcon }>()
    .expected((resource, { icon }) => {
      // A resource of another type stays as it is; the check also narrows the type to the one with
      // an icon of its own.
      if (resource.type === 'named') resource.icon = icon;
    })
    .mutate(({ id: resourceId, icon }) => ResourceAPI.editNamedResourceIcon({ resourceId, icon })),

  archive: edit()
    .payload<{ id: string; archived: boolean }>()
    .expected((resource, { archived }) => {
      // Works both ways: false brings the resource back, as it is only marked and not removed.
      resource.archived = archived;
    })
    .mutate(({ id: resourceId, archived }) => ResourceAPI.archiveNamedResource({ resourceId, archived })),
};
