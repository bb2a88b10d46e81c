import { applicationShell } from 'platform/applicationShell';

// A module of its own, since imports run first: nothing may parse a URL or make an identifier before this.
applicationShell.installRuntimeStandards();
