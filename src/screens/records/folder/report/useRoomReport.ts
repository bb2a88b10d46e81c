/*
 * Asks the back end for a room's export, either sent by email or downloaded to the device, and
 * tells people how it went. Both ways build their request in the same place, which also tracks the
 * attempt, and run inside a loader of their own whose id contains the room's, so the form can show
 * which one is busy. Failures are caught, logged and shown here and don't reach the caller.
 * `onDone` is the sign of success.
 */
import { links } from 'platform/links';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { getReportTemplateName } from 'shared/components/modular/reports';
import { Api } from 'shared/core/backend/api';
import type { ReportTemplate } from 'shared/core/domain/schema/reportTemplate';
import { showError, showInfo, showSuccess } from 'shared/core/modules/alert';
import { describeFailure } from 'shared/core/modules/apiCalls';
import { updateExtractEmail } from 'shared/core/modules/app';
import { LoaderStatus, selectLoading, setLoader } from 'shared/core/modules/loader';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { type RoomSlice, selectRoomIsExternal, selectRoomMembersCount } from 'shared/core/modules/room';
import type { UserSlice } from 'shared/core/modules/user';
import { offlineReduxBundle } from 'shared/core/offline/offlineReduxBundle';
import type { OfflineSlice } from 'shared/core/offline/offlineState';
import { trackEvent } from 'shared/core/runtime/analytics';
import { isEmailValid } from 'shared/core/runtime/helpers';
import type { RoomReportFilters } from './filters';

/** A report that takes longer says that it's being made. */
const PATIENCE_MS = 1000;

/** Keeps the loader up to date while the task runs. */
function useLoaderFor(id: string) {
  const dispatch = useDispatch();
  const isBusy = useSelector(selectLoading(id));
  async function run(task: () => Promise<void>): Promise<void> {
    dispatch(setLoader({ id, status: LoaderStatus.LOADING }));
    try {
      await task();
    } finally {
      // This status ends the waiting and is no verdict: `send` and `download` show their failures
      // themselves and return normally. Being in `finally`, it also frees the button if a task
      // throws after all.
      dispatch(setLoader({ id, status: LoaderStatus.SUCCESS }));
    }
  }
  return { isBusy, run };
}

/** Has the back end export the room. `onDone` runs once that has worked: else there is something to try again. */
export function useRoomReport(roomId: string, filters: RoomReportFilters, onDone: () => void) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // The store is read when a request is built instead of being subscribed to, so the hook needn't
  // re-render for each change in it.
  const { getState } = useStore<OfflineSlice & RoomSlice & UserSlice>();
  const sending = useLoaderFor(`sendingRoomReport-${roomId}`);
  const downloading = useLoaderFor(`downloadingRoomReport-${roomId}`);

  function toRequest(template: ReportTemplate) {
    // Taken at the moment of the request, so ids that were matched with the back end while the
    // form was open are found.
    const state = getState();
    trackEvent({
      eventName: 'Generate Conversation Report',
      room_id: roomId,
      is_shared: selectRoomIsExternal(roomId)(state),
      content: filters.dateRange ? 'by_dates' : 'by_records',
      memmber_count: selectRoomMembersCount(roomId)(state),
      include_documents: filters.includeDocuments,
      include_messages: filters.includeMessages,
      template_id: template.id,
      template_name: getReportTemplateName(template),
      output_type: 'direct_download',
    });
    // Records that were made on this phone have another name at the back end.
    const folderIds = filters.folderIds?.map((id) => offlineReduxBundle.selectCorrespondingId(id)(state));
    // Without `folderIds`, as in the scopes other than elements, the filters go out as they are.
    return { roomId, filters: folderIds ? { ...filters, folderIds } : filters, templateId: template.id };
  }

  async function send(email: string, template: ReportTemplate): Promise<void> {
    const request = toRequest(template);
    // Saved before the call, so the address is offered again next time even if this attempt fails.
    dispatch(updateExtractEmail(email));
    try {
      await Api.sendRoomReport({ ...request, email });
    } catch (error) {
      console.error('Send room report', error);
      // The address is checked after a failure, to pick the message: a malformed one gets a hint
      // to correct it, and with a valid one the error itself is described.
      const failure = isEmailValid(email)
        ? { title: t('errorServer'), message: describeFailure(t, error) }
        : { title: t('generateReportInvalidEmail') };
      dispatch(showError(failure));
      // Leaves before the success message and `onDone`, so the form stays open for another
      // attempt.
      return;
    }
    dispatch(showSuccess({ title: t('generateReportSendSuccessTitle'), message: t('generateReportSendSuccess') }));
    onDone();
  }

  async function download(template: ReportTemplate): Promise<void> {
    const request = toRequest(template);
    // Tells people after a second that the report is being made. One that is finished within that
    // time shows its result alone.
    const timer = setTimeout(
      () => dispatch(showInfo({ title: t('downloadReportInfoTitle'), message: t('downloadReportInfo') })),
      PATIENCE_MS,
    );
    try {
      const { downloadUrl } = await Api.generateRoomReport(request);
      // The request yields an address to load the file from. A failure in either step ends in the
      // same message.
      await links.download(downloadUrl);
    } catch (error) {
      console.error('Download room report', error);
      dispatch(showError({ title: t('downloadReportErrorTitle'), message: t('downloadReportError') }));
      return;
    } finally {
      // Runs after success and failure alike, before the success message. Otherwise the notice
      // that the report is being made could still appear after its result.
      clearTimeout(timer);
    }
    dispatch(showSuccess({ title: t('downloadReportSuccessTitle') }));
    onDone();
  }

  return {
    sendRoomReport: useEnsureOnline(
      (email: string, template: ReportTemplate) => sending.run(() => send(email, template)),
      [],
    ),
    isSendingRoomReport: sending.isBusy,
    downloadRoomReport: useEnsureOnline((template: ReportTemplate) => downloading.run(() => download(template)), []),
    isDownloadingRoomReport: downloading.isBusy,
  };
}
