/*
 * Draws the attachment editors with made-up files and checks what people see: how many previews
 * show, which carousel index a press gives, and what a lock takes away. Most cases go through
 * AttachmentsEditor in a form frame. The last one draws ImagesPreview directly, because it has to
 * swap the addresses of photos between renders.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { Attachment, ImageAttachment } from 'shared/core/domain/attachment';
import type { SchemaColumn } from 'shared/core/domain/schema';
import { makeColumn } from 'shared/core/domain/schema/testSchema';
import { FormFrame, makeFormStore } from '../../testForm';
import { AttachmentsEditor } from '.';
import { ImagesPreview } from './ImagesPreview';

const store = makeFormStore();
/**
 * The tests share this mock, so they look at its last call and not at the number of calls.
 */
const openCarousel = jest.fn();

/**
 * Each letter makes one file, and its place becomes the id: 'dvi' gives document 0, video 1 and
 * image 2. Letters other than i, v and d make audio.
 */
const makeFiles = (types: string): Attachment[] =>
  Array.from(types, (letter, index) => {
    const type = ({ i: 'image', v: 'video', d: 'document' } as const)[letter] ?? 'audio';
    const original = { filename: `${index}.bin`, downloadUrl: `file://${index}` };
    return { id: String(index), type, original, createdAt: new Date(1970, 0, 1), senderUserId: 'ada' } as Attachment;
  });

const draw = (mode: 'gallery' | 'list', types: string, { isLoading = false, isLocked = false } = {}) =>
  render(
    <FormFrame store={store}>
      <AttachmentsEditor
        column={makeColumn('files', { type: 'attachment', mode }) as SchemaColumn<'attachment'>}
        value={makeFiles(types)}
        testID="form"
        disabled={false}
        isLocked={isLocked}
        context={{
          // The only way to add files that this context offers. It is enough for the add button of
          // the list, while the gallery, which doesn't use it, draws none.
          onPickDocuments: () => () => {},
          onDrop: () => () => {},
          onDropFiles: () => () => {},
          onDelete: () => {},
          openCarousel: (_, index) => openCarousel(index),
          isLoadingColumn: () => isLoading,
          roomTitle: 'Site',
        }}
      />
    </FormFrame>,
  );

// Four photos show in full and a fifth place stands for the rest, so nine give five previews and 9
// - 4 = '+5'. While loading, a spinner without a label takes that place, so seven give four. Of
// 'vidi' only the two images count.
test.each([
  ['iii', false, 3, undefined],
  ['iiiii', false, 5, '+1'],
  ['iiiiiiiii', false, 5, '+5'],
  ['ii', true, 2, undefined],
  ['iiiiiii', true, 4, undefined],
  ['vidi', false, 2, undefined],
])('of the photos %s (more on their way: %s) %i show', async (types, isLoading, count, more) => {
  await draw('gallery', types, { isLoading });
  expect(screen.getAllByLabelText('openMedia')).toHaveLength(count);
  const extra = screen.queryByText(/^\+/);
  if (more) expect(extra).toHaveTextContent(more);
  else expect(extra).toBeNull();
});

// In 'vii' the last photo is the second image but has index 2, as the video counts too. In 'dvi'
// the document doesn't count, which leaves index 1.
test.each([
  ['gallery', 'vii', 'openMedia', 2],
  ['list', 'dvi', /^-1970/, 1],
] as const)(
  'a %s opens its last photo where the carousel has it, films included',
  async (mode, types, label, index) => {
    await draw(mode, types);
    const photo = screen.getAllByLabelText(label).at(-1);
    if (photo) await fireEvent.press(photo);
    expect(openCarousel).toHaveBeenLastCalledWith(index);
  },
);

test.each([
  [false, 1, 2],
  [true, 0, 0],
])('files of a section that is locked: %s', async (isLocked, adding, deleting) => {
  await draw('list', 'di', { isLocked });
  expect(screen.queryAllByLabelText('modularity.add')).toHaveLength(adding);
  expect(screen.queryAllByLabelText('del')).toHaveLength(deleting);
  expect(screen.getAllByLabelText('openDocument')).toHaveLength(1);
});

test('a photo shows its own file until its stored copy has come, and never that of one which was taken away', async () => {
  const draw = (...addresses: string[]) => {
    const toPhoto = (downloadUrl: string) =>
      ({ id: downloadUrl, type: 'image', original: { filename: 'image.jpg', downloadUrl } }) as ImageAttachment;
    return <ImagesPreview attachments={addresses.map(toPhoto)} openCarousel={openCarousel} isLoading={false} />;
  };
  const { rerender } = await render(draw('file://first', 'file://second'));
  await rerender(draw('https://storage/1', 'https://storage/2'));
  expect(JSON.stringify(screen.toJSON())).toMatch(/first.*second/);
  // With one photo fewer, the second moves to the first place and takes over the key '0
  // image.jpg'. Had the remembered files not been cleared, it would show the first photo's file.
  await rerender(draw('https://storage/2'));
  expect(JSON.stringify(screen.toJSON())).not.toContain('first');
});
