import { fillSampleWorkspace, type SampleAccounts } from './sample';
import { phoneNumberOf } from './sample/company/staff';
import { type Service, startService } from './service';
import { readSettings } from './settings';

function explainSignIn({ identity, consoleUrl }: Service, sample: SampleAccounts | undefined): string | undefined {
  const account = identity.findByPhoneNumber(phoneNumberOf(0));
  if (!account) return undefined;
  if (consoleUrl) return `Sign in with the phone number ${account.phoneNumber}: its code appears at ${consoleUrl}`;
  // Without the page nobody sees a code. This password is made up at the first start and can't be shown again.
  return sample && `Sign in as ${account.email} with the password ${sample.password}, which is shown only now`;
}

async function main(): Promise<void> {
  const { hasSample, ...settings } = readSettings(process.env);
  const service = await startService(settings);

  // Everything kept is written in synchronous transactions, so a stray error leaves nothing half done behind it.
  // Ending the process would cut off everybody for the fault of one.
  process.on('uncaughtException', (error) => console.error('Nobody caught', error));
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void service.close().then(() => process.exit(0)));
  }

  const sample = hasSample ? await fillSampleWorkspace(service) : undefined;
  console.log([`Zelfor answers at ${service.url}`, explainSignIn(service, sample)].join('\n').trim());
}

main().catch((error: unknown) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
