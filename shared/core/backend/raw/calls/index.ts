import type { AccountCalls } from './accounts';
import type { AiDirectoryCalls } from './aiDirectories';
import type { DirectoryCalls } from './directories';
import type { DummyCalls } from './dummy';
import type { FileCalls } from './files';
import type { FormCalls } from './forms';
import type { MapOverlayCalls } from './mapOverlays';
import type { MemberCalls } from './members';
import type { MessageCalls } from './messages';
import type { PlaceCalls } from './places';
import type { PlanningCalls } from './planning';
import type { RecordCalls } from './records';
import type { ReportCalls } from './reports';
import type { RoomCalls } from './rooms';
import type { SchemaCalls } from './schemas';
import type { SchemaTemplateCalls } from './schemaTemplates';
import type { ServiceCalls } from './service';
import type { SharepointCalls } from './sharepoint';
import type { SuperadminCalls } from './superadmin';
import type { WorkspaceCalls } from './workspaces';

/**
 * Every call that the client makes, by the name that travels without its version prefix: what it sends as `payload`,
 * and what it gets as `answer`. The back end serves them through the same table.
 */
export interface Calls
  extends AccountCalls,
    AiDirectoryCalls,
    DirectoryCalls,
    DummyCalls,
    FileCalls,
    FormCalls,
    MapOverlayCalls,
    MemberCalls,
    MessageCalls,
    PlaceCalls,
    PlanningCalls,
    RecordCalls,
    ReportCalls,
    RoomCalls,
    SchemaCalls,
    SchemaTemplateCalls,
    ServiceCalls,
    SharepointCalls,
    SuperadminCalls,
    WorkspaceCalls {}

export type CallName = keyof Calls;

export type * from './accounts';
export type * from './aiDirectories';
export type * from './directories';
export type * from './dummy';
export type * from './files';
export type * from './forms';
export type * from './mapOverlays';
export type * from './members';
export type * from './messages';
export type * from './places';
export type * from './planning';
export type * from './records';
export type * from './reports';
export type * from './rooms';
export type * from './schemas';
export type * from './schemaTemplates';
export type * from './service';
export type * from './sharepoint';
export type * from './superadmin';
export type * from './value';
export type * from './workspaces';
