/*
 * Checks the folder tab of a room with two people at work, and with a phone that loses its
 * network. The first test lets owner and colleague change the same room on two pages and watches
 * each change reach the other, up to an export by mail. The other two tell "not loaded yet" from
 * "there is none" by counting progress bars: the network's own bar shows while offline, and a
 * second one means that folders are still awaited.
 */
import type { Page } from '@playwright/test';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button, field, waitUntilKept } from './support/page';

/** An owner and a colleague in a room without anything yet, in a workspace that suggests two names for folders. */
const site: Make = (
  { makePool, makeUser, makeRoom, makeSchema, makeSchemaTemplate, makeReportTemplate },
  { collection },
) => {
  // The id of the schema for rooms comes back from here, and the report template below is tied to
  // it.
  const { roomSchemaId } = makePool({ id: 'acme', aiDirectoryEnabled: true });
  makeUser({ id: 'ann', firstName: 'Ann', pools: { acme: 'owner' } });
  makeUser({ id: 'ben', firstName: 'Ben', pools: { acme: 'standard' } });
  makeSchema({ id: 'rounds', poolId: 'acme', name: 'Rounds', type: 'checkbox' });
  makeSchema({ id: 'logs', poolId: 'acme', name: 'Daily log' });
  makeSchemaTemplate({ poolId: 'acme', schemaId: 'rounds', name: 'Handover' });
  // A second checklist with a template of its own: without it, nothing would show whether the
  // choice under Rounds leaves out the models of others.
  makeSchema({ id: 'tools', poolId: 'acme', name: 'Tools', type: 'checkbox' });
  makeSchemaTemplate({ poolId: 'acme', schemaId: 'tools', name: 'Cranes' });
  makeReportTemplate({ poolId: 'acme', schemaId: roomSchemaId, variant: 'default', format: 'docx' });
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Bridge' });
  const categories = ['Permits', 'Invoices'].map((name) => ({ id: name, name }));
  collection('poolAiDirectorySettings-projection-1n').set('acme', { categories });
};

/**
 * Expects the list of rooms on screen. Waiting for "All documents" keeps later steps from running
 * before the tab has opened.
 */
async function openFolder(page: Page): Promise<void> {
  await page.getByTestId('ide2e-room-card-title').tap();
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  await expect(button(page, 'All documents')).toBeVisible();
}

test('two people put a room in order, and one exports it', async ({ make, signIn, openAs, page, backEnd }) => {
  await make(site);
  await signIn('ann');
  await openFolder(page);
  const ben = await openAs('ben');
  await openFolder(ben);

  // Each makes a folder that the workspace suggests. What one has made is no longer offered to the other.
  await button(page, 'Add').tap();
  await button(page, 'Permits').tap();
  await expect(button(ben, 'Permits')).toBeVisible();
  await button(ben, 'Add').tap();
  await expect(button(ben, 'Invoices')).toBeVisible();
  // The folder itself is the one match. Were the name still suggested in the open Add menu, there
  // would be two.
  await expect(button(ben, 'Permits')).toHaveCount(1);
  await button(ben, 'Invoices').tap();
  await expect(button(page, 'Invoices')).toBeVisible();

  // Only those who run the workspace choose what there is to fill in.
  await expect(button(ben, 'Show / Hide')).toHaveCount(0);
  await button(page, 'Show / Hide').tap();
  await page.getByRole('checkbox', { name: 'Daily log' }).tap();
  // What Ann hides as owner disappears for Ben too, on a page that he doesn't reload.
  await expect(button(ben, 'Daily log')).toHaveCount(0);
  await button(page, 'Close').tap();

  await button(ben, 'Rounds').tap();
  await button(ben, 'Options').tap();
  // Models that his phone has never had don't pass for none.
  await ben.context().setOffline(true);
  await button(ben, 'Checklist models').tap();
  // A count of 0 is met at once, so without this pause the check would pass before a wrong message
  // had time to appear.
  await ben.waitForTimeout(1000);
  await expect(ben.getByText(/no checklist models/)).toHaveCount(0);
  await ben.context().setOffline(false);
  // Back online there are models to choose from, but none has been chosen.
  await expect(button(ben, 'Confirm')).toBeDisabled();
  // What makes other reports is offered where those are.
  await expect(ben.getByRole('radio')).toHaveCount(1);
  await ben.getByRole('radio', { name: 'Handover' }).tap();
  await button(ben, 'Confirm').tap();
  await expect(ben.getByTestId('modularFolderCard-title')).toHaveText(['Walls', 'Floor']);

  await button(page, 'Generate export').tap();
  // The days that were chosen stay when their choice is pressed once more.
  const betweenDates = page.getByRole('radio', { name: 'Between two dates' });
  await betweenDates.tap();
  const from = page.getByTestId('ide2e-date-input').first();
  await from.tap();
  await button(page, 'Previous').tap();
  // The spaces around 15 pick the day out of a longer label, and don't match a number such as
  // 2015.
  await page.getByRole('button', { name: / 15 / }).tap();
  await button(page, 'OK').tap();
  // Pressing the chosen option again must not reset the dates, so the 15 has to be there still.
  await betweenDates.tap();
  await expect(from).toContainText('15');

  // A mistyped address costs nothing of what was chosen.
  await page.getByRole('radio', { name: 'Only some reports' }).tap();
  // The schema's own button carries this name too; the last one is that of the export's choice.
  await button(page, 'Rounds').last().tap();
  await page.getByRole('checkbox', { name: 'Walls' }).tap();
  await button(page, 'Done').tap();
  // Without a domain the address is refused, and the dialog stays open.
  await field(page, 'Email').fill('ann');
  await button(page, 'Send export').tap();
  await expect(page.getByText("Your export wasn't sent.")).toBeVisible();
  await expect(page.getByText('1 selected')).toBeVisible();
  await field(page, 'Email').fill('ann@acme.example');
  await button(page, 'Send export').tap();
  await expect(page.getByText("It's on its way!")).toBeVisible();
  await expect(page.getByText('Export Options')).toHaveCount(0);
  // Lists must match in length, so this also proves that the refused attempt sent no mail.
  expect(await backEnd.sent('mail')).toMatchObject([{ to: 'ann@acme.example' }]);
});

test('folders that the phone has never had are on their way, and not none', async ({ context, make, page, signIn }) => {
  await make((makers, database) => {
    site(makers, database);
    makers.makeDirectory({ id: 'plans', roomId: 'site', name: 'Plans' });
  });
  await signIn('ann');
  await page.getByTestId('ide2e-room-card-title').tap();
  // The room has to be stored on the device before the network goes, while the folder tab stays
  // unopened so that its content is unknown.
  await waitUntilKept(page);
  await context.setOffline(true);
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  const loaders = page.getByRole('progressbar');
  // One is that of the network.
  await expect(loaders).toHaveCount(2);
  await context.setOffline(false);
  await expect(button(page, 'Plans')).toBeVisible();
  await expect(loaders).toHaveCount(0);
});

test('where there were no folders, none are waited for in a basement', async ({ context, make, page, signIn }) => {
  await make(site);
  await signIn('ann');
  // Opening the tab online lets the phone learn that the list is empty. That answer has to be kept
  // before the network goes.
  await openFolder(page);
  const loaders = page.getByRole('progressbar');
  await expect(loaders).toHaveCount(0);
  await waitUntilKept(page);
  await context.setOffline(true);
  await page.reload();
  await openFolder(page);
  // That of the network.
  await expect(loaders).toHaveCount(1);
});
