/*
 * Serves the calls that make a workspace, describe it, give it a logo and switch its features, and
 * those that clear the caller's onboarding flags. Each entry pairs a zod schema for the payload
 * with a function that works on the call's context. Changes to the pool document go through
 * changePool, which asks for the right to decide on roles; planning, the creation reason and the
 * logo target ask for the same right themselves. Notification settings and onboarding flags are
 * filed under the caller's own id instead.
 */
import type { RawPool, Stored } from 'shared/core/backend/raw';
import type { WorkspaceCalls } from 'shared/core/backend/raw/calls';
import {
  markOwnWords,
  poolAcquisitionSources,
  poolCompanyIndustries,
  poolCompanySizes,
} from 'shared/core/domain/answers';
import { z } from 'zod';
import type { TypedDocuments } from '../../documents/typedDocuments';
import { poolMemberId } from '../../documents/typedDocuments';
import { notFound, Refusal } from '../../http/refusal';
import { createMakers } from '../../makers';
import { setPoolRoles } from '../members/memberships';
import { documentId, filename, shortText } from '../payloads';
import { requireGranted } from '../rights';
import { serve } from '../serve';
import type { CallContext } from '../types';
import { makeFirstSchemas } from './firstSchemas';

/** People who make one more workspace aren't asked again. */
const acquisitionSources = [...poolAcquisitionSources, 'alreadyMember'];

/**
 * Named like the payload field, so that the schemas below can use the shorthand.
 */
const poolId = documentId;
/**
 * Used both to hand out the upload target and to check the path that comes back, so the two can't
 * drift apart.
 */
const logoFolderOf = (id: string) => `pools/${id}/logo`;

const isNameTaken = (documents: TypedDocuments, name: string) =>
  documents.collection('pools').find({ equal: { name }, limit: 1 }).length > 0;

/** For whoever decides on the members' roles: that person runs the workspace. */
function changePool(context: CallContext, id: string, change: (pool: Stored<RawPool>) => Partial<Stored<RawPool>>) {
  // A missing pool is refused as not found before rights are looked at. The change function gets
  // the stored fields and returns only those to be updated.
  const pools = context.documents.collection('pools');
  const pool = pools.get(id)?.fields;
  if (!pool) throw notFound('Pool');
  requireGranted(context, id, 'Members.roles');
  pools.update(id, change(pool));
}

function switchPlanning(context: CallContext, id: string, planning: boolean): void {
  requireGranted(context, id, 'Members.roles');
  context.documents.collection('pool-addons-1n').set(id, { planning });
}

function acknowledge(
  { documents, user }: CallContext,
  flag: 'shouldShowConversationOnboarding' | 'shouldShowPoolOnboarding',
): void {
  // The stored flags are spread first, so that clearing one keeps the other. If nothing is stored
  // yet, the spread adds nothing.
  const onboarding = documents.collection('onboarding');
  onboarding.set(user.userId, { ...onboarding.get(user.userId)?.fields, [flag]: false });
}

export const workspaceCallables = serve<keyof WorkspaceCalls>({
  isWorkspaceNameTaken: {
    payload: z.object({ name: shortText }),
    run: ({ documents }, { name }) => isNameTaken(documents, name),
  },

  createOwnWorkspace: {
    payload: z.object({ name: shortText.min(1), language: shortText, timeZone: shortText }),
    run(context, { name, language, timeZone }) {
      const { documents, user, createId, now } = context;
      // Refuses before anything is made, so a taken name leaves no half-made workspace behind.
      if (isNameTaken(documents, name)) throw new Refusal(409, 'WorkspaceNameTaken');
      const { collection } = documents;
      // Has to be read before the roles are set further down, as the new pool is in inPools after
      // that. A user without a document or without pools counts as having none.
      const isFirst = Object.keys(collection('users').get(user.userId)?.fields.inPools ?? {}).length === 0;

      // What is made is a second younger than the start.
      const make = createMakers(documents, { startAt: new Date(now.getTime() - 1000) });
      const pool = make.makePool({
        id: createId(),
        name,
        language,
        timeZone,
        creatorId: user.userId,
        companyInfos: {},
        acquisitionInfos: {},
      });
      // Needs the pool that was just made, for its id, its language and the id of its room schema.
      makeFirstSchemas(make, pool, createId);
      setPoolRoles(context, pool.id, user.userId, ['own']);
      // A further workspace leaves the flag as it was, so someone who has dismissed the questions
      // doesn't get them again.
      if (isFirst) {
        const known = collection('onboarding').get(user.userId)?.fields;
        collection('onboarding').set(user.userId, { ...known, shouldShowPoolOnboarding: true });
      }
      return pool.id;
    },
  },

  setPoolCompanySize: {
    payload: z.object({ poolId, companySize: z.enum(poolCompanySizes) }),
    // Spreading the earlier answers keeps the industry when the size is set, and the next call
    // does the same the other way round.
    run: (context, { poolId, companySize: size }) =>
      changePool(context, poolId, ({ companyInfos }) => ({ companyInfos: { ...companyInfos, size } })),
  },

  setPoolCompanyIndustry: {
    payload: z.object({ poolId, companyIndustry: shortText }),
    // An answer that isn't in the list is marked as the person's own words: 'Gardens' is stored as
    // 'other:Gardens'.
    run: (context, { poolId, companyIndustry }) =>
      changePool(context, poolId, ({ companyInfos }) => ({
        companyInfos: { ...companyInfos, industry: markOwnWords(poolCompanyIndustries, companyIndustry) },
      })),
  },

  setPoolAcquisitionSource: {
    payload: z.object({ poolId, acquisitionSource: shortText }),
    run: (context, { poolId, acquisitionSource }) =>
      changePool(context, poolId, () => ({
        acquisitionInfos: { source: markOwnWords(acquisitionSources, acquisitionSource) },
      })),
  },

  /** Nobody in the workspace reads it again: it is for those who develop the product. */
  setPoolCreationReason: {
    payload: z.object({ poolId, poolCreationReason: z.string().max(400) }),
    run(context, details) {
      requireGranted(context, details.poolId, 'Members.roles');
      context.outside.send({ kind: 'event', service: 'analytics', name: 'pool creation reason', details });
    },
  },

  createPoolLogoUploadPath: {
    payload: z.object({ poolId, filename }),
    run(context, { poolId, filename }) {
      requireGranted(context, poolId, 'Members.roles');
      return context.files.createUploadTarget(logoFolderOf(poolId), filename);
    },
  },

  updateLogoPool: {
    payload: z.object({ poolId, storagePath: shortText }),
    run(context, { poolId, storagePath }) {
      const { files } = context;
      // The slash at the end matters: without it, a folder whose name merely begins with 'logo'
      // would pass as well. A path in another folder and a file that was never uploaded get the
      // same answer.
      if (!storagePath.startsWith(`${logoFolderOf(poolId)}/`) || !files.exists(storagePath)) throw notFound('File');
      const logoDownloadUrl = files.downloadUrl(storagePath);
      // Throws if the caller lacks the right, in which case the URL is neither stored nor
      // returned.
      changePool(context, poolId, () => ({ logoDownloadUrl }));
      return logoDownloadUrl;
    },
  },

  enablePlanningFeature: {
    payload: z.object({ poolId }),
    run: (context, { poolId }) => switchPlanning(context, poolId, true),
  },

  disablePlanningFeature: {
    payload: z.object({ poolId }),
    run: (context, { poolId }) => switchPlanning(context, poolId, false),
  },

  changePoolNotificationSource: {
    payload: z.object({ poolId, allowedNotificationSource: z.enum(['all', 'only_mentions']) }),
    // The id is put together from the pool and the caller, so people reach only their own setting.
    // Someone outside the workspace has no such document and gets a 404.
    run({ documents, user }, { poolId, allowedNotificationSource }) {
      const settings = documents.collection('userPoolsProjection');
      const id = poolMemberId(poolId, user.userId);
      if (!settings.get(id)) throw notFound('Membership');
      settings.update(id, { allowedNotificationSource });
    },
  },

  acknowledgeConversationOnboarding: {
    payload: z.object({}),
    run: (context) => acknowledge(context, 'shouldShowConversationOnboarding'),
  },

  acknowledgePoolOnboarding: {
    payload: z.object({}),
    run: (context) => acknowledge(context, 'shouldShowPoolOnboarding'),
  },
});
