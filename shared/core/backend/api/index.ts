import { accountApi } from './accounts';
import { aiDirectoryApi } from './aiDirectories';
import { directoryApi } from './directories';
import { formApi } from './forms';
import { mapOverlayApi } from './mapOverlays';
import { memberApi } from './members';
import { messageApi } from './messages';
import { placeApi } from './places';
import { recordApi } from './records';
import { reportApi } from './reports';
import { roomApi } from './rooms';
import { schemaApi } from './schemas';
import { schemaTemplateApi } from './schemaTemplates';
import { serviceApi } from './service';
import { sharepointApi } from './sharepoint';
import { workspaceApi } from './workspaces';

/** What the client can ask of the back end. Failures are those of the transport: `NetworkError` and `HttpError`. */
export const Api = Object.freeze({
  ...accountApi,
  ...aiDirectoryApi,
  ...directoryApi,
  ...formApi,
  ...mapOverlayApi,
  ...memberApi,
  ...messageApi,
  ...placeApi,
  ...recordApi,
  ...reportApi,
  ...roomApi,
  ...schemaApi,
  ...schemaTemplateApi,
  ...serviceApi,
  ...sharepointApi,
  ...workspaceApi,
});
