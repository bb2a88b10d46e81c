/*
 * Defines the actions for following a pool's report templates, for saving their files and for
 * putting received templates into the state. The two requests with a file carry a loader in their
 * meta with the status LOADING. The workflows pass that meta on to the success or failure action,
 * so that the outcome reaches the loader the request started.
 */
import { createAction } from '@reduxjs/toolkit';
import type { ReportTemplate } from '../../domain/schema/reportTemplate';
import type { DeviceFile } from '../../files/modernFile';
import { LoaderStatus } from '../loader/types';
import { actionUpdateLoaderMetaFailure, actionUpdateLoaderMetaSuccess, createLoaderMeta } from '../loader/utils';
import { generateAddReportTemplateLoaderId, generateEditReportTemplateFileLoaderId } from './loaders';

/** A file whose tags name fields that the form doesn't have is only taken with `forceAdd`. */
type TemplateFile = { file: DeviceFile; forceAdd: boolean };

type TemplateToAdd = TemplateFile & { poolId: string; schemaId: string; name: string };
type FileReplacement = TemplateFile & { reportTemplateId: string };

/**
 * The loader of an addition is named after the schema, as there is no template id yet, and so two
 * additions to one schema share a loader. That of a file replacement is named after the template.
 */
export const ReportTemplateActions = {
  subscribe: createAction<{ poolId: string }>('@reportTemplate/SUBSCRIBE'),
  unsubscribe: createAction<{ poolId: string }>('@reportTemplate/UNSUBSCRIBE'),

  addReportTemplate: createAction('@reportTemplate/addReportTemplate', (payload: TemplateToAdd) => ({
    payload,
    meta: createLoaderMeta({
      id: generateAddReportTemplateLoaderId(payload.schemaId),
      status: LoaderStatus.LOADING,
    }),
  })),
  addReportTemplateSuccess: createAction('@reportTemplate/addTemplateSuccess', actionUpdateLoaderMetaSuccess),
  addReportTemplateFailure: createAction('@reportTemplate/addTemplateFailure', actionUpdateLoaderMetaFailure),

  editReportTemplateFile: createAction('@reportTemplate/editReportTemplateFile', (payload: FileReplacement) => ({
    payload,
    meta: createLoaderMeta({
      id: generateEditReportTemplateFileLoaderId(payload.reportTemplateId),
      status: LoaderStatus.LOADING,
    }),
  })),
  editReportTemplateFileSuccess: createAction(
    '@reportTemplate/editReportTemplateFileSuccess',
    actionUpdateLoaderMetaSuccess,
  ),
  editReportTemplateFileFailure: createAction(
    '@reportTemplate/editReportTemplateFileFailure',
    actionUpdateLoaderMetaFailure,
  ),
};

/**
 * `data` has to be the complete list, because the reducer replaces what it had.
 */
export const ReportTemplateStateActions = {
  set: createAction<{ data: readonly ReportTemplate[] }>('@reportTemplate/state/set'),
};
