/*
 * Holds the script of two sample workspaces: their rooms, who is in them and what was said there.
 * It is plain data, built once when the module loads, with `say`, `photo` and `send` turning each
 * message into a Line. Other modules read the same objects for their own ends: fillPlanning takes
 * the rooms with an address as places of work, and fillChecklists looks up defects by room id.
 * Changing a room's id, address, members or position therefore reaches further than its
 * conversation. At the end, the places sent in the first workspace are gathered from the finished
 * scripts.
 */
import type { RawRoomVisibility } from 'shared/core/backend/raw';
import { type Exchange, photo, say, send } from './lines';
import type { Address } from './spots';
import { type StaffId, staffIds } from './staff';

/**
 * A room as it is written down, before any document is made from it. Times are relative, so the
 * script doesn't age: a room with `quietHours: 0.2` had its last message 12 minutes ago, whenever
 * the data is made. The optional fields are simply left out where they don't apply, so readers
 * have to handle undefined.
 */
export type RoomScript = {
  /**
   * Unique across both lists, and more than a label. fillChecklists compares it with 'riverside'
   * and uses it as a key for the defects, and fillPlanning builds activity ids such as
   * `work-villa` from it. Those lookups take any string, so after a rename the type checker stays
   * silent and the room just loses its defects. `forwardedFrom` in a message names a room by this
   * id too.
   */
  id: string;
  /**
   * Also shown on the work that fillPlanning enters for the room. Two rooms may share one, as
   * 'tanneurs' and 'masonry' do, so it can't tell rooms apart.
   */
  emoji: string;
  /**
   * Doubles as the name of the activity when somebody is planned to work here.
   */
  title: string;
  /** The first one is responsible. */
  members: readonly [StaffId, ...StaffId[]];
  /**
   * Left out for 'villa', 'tenders' and 'devis'. 'leaders' is the one room with 'administrator';
   * the others are set to 'pool'.
   */
  visibility?: RawRoomVisibility;
  /**
   * In the first list, every room labelled 'site' has an address, and those labelled 'trade' or
   * 'office' have none. The second list has no labels at all, though two of its rooms have an
   * address. fillPlanning goes by the address and doesn't read the label.
   */
  label?: 'site' | 'trade' | 'office';
  /**
   * Set for two rooms only: 'clinic', where work has yet to start, and 'orchard', which is
   * finished. It is independent of `isArchived`, so a finished room that should be archived needs
   * both.
   */
  status?: 'TO_DO' | 'IN_PROGRESS' | 'DONE';
  /**
   * Description, latitude, longitude, in this order; the two numbers have the same type, so
   * swapping them goes unnoticed by the type checker. Having an address is what makes a room a
   * place of work for fillPlanning. Without one, fillChecklists leaves out the place of a defect
   * and the geolocation of its photo.
   */
  address?: Address;
  /** How long ago its last message was written. */
  quietHours: number;
  /** Who hasn't seen its last exchange yet. */
  unreadBy?: readonly StaffId[];
  /**
   * Oldest exchange first, and within it one line after the other. `answers` counts back over
   * lines, including those that only send something: in 'riverside', the reply to the corrected
   * plans has `answers: 1` and so points at the text, not at the two plans before it. A line put
   * in between would shift the target. All replies here stay within their own exchange.
   */
  conversation: readonly Exchange[];
  /**
   * One room in each list has it, 'everyone' and 'atelier'. The flag doesn't fill in the members;
   * they still have to be listed.
   */
  isEveryone?: true;
  /**
   * Set for 'orchard' alone, whose last message is 900 hours old, or 37.5 days. fillPlanning
   * doesn't read this flag: a room with an address counts as a site for as long as the caller
   * passes it in.
   */
  isArchived?: true;
};

/**
 * Everybody but 'paul', who appears in 'villa' alone. `filter` returns a plain array, so the cast
 * promises that at least one id is left, as `members` demands. 'everyone' puts 'claire' in front
 * and drops the first id with `slice(1)`, which relies on `staffIds` beginning with 'claire'; with
 * another id in front, that person would be missing and 'claire' would be listed twice. 'safety'
 * and 'holidays' filter by name and don't depend on the order.
 */
const colleagues = staffIds.filter((id) => id !== 'paul') as [StaffId, ...StaffId[]];

/**
 * One long message, sent in 'riverside'. The line breaks and the blank lines are part of the text,
 * so indenting these lines to match the code would put the spaces into the message. Its contents
 * are taken up elsewhere: the meter cupboards return in the next exchange, and the formwork on the
 * east side in the daily log.
 */
const minutes = `Minutes of Monday's site meeting

1. Structure. The fourth floor is poured and can carry load from Thursday. Luc strikes the formwork on the east side first, so that Jonas can measure the window openings there.
2. Windows. Delivery is confirmed for the 14th, in two lorries. We need the whole forecourt from 7:00 to 11:00: nobody parks there that morning.
3. Electrical. Priya has finished the risers up to the third floor. The meter cupboards are 4 cm too shallow in staircase B; Emma sends a new detail by Wednesday.
4. Plumbing. Pressure test of staircase A passed. Staircase B follows as soon as the shafts are closed on one side.
5. Safety. Two people were seen on the roof without a harness. This is the last time that I write it here instead of sending someone home.
6. Neighbours. The bakery asks us not to cut tiles in the yard before 9:00. That is fair, and we had good croissants for it.

Next meeting: Monday, 8:00, in the container. Please read the log before you come.`;

/**
 * The first workspace. The position of a room matters where this list is passed to fillPlanning:
 * its index picks the colour, so a room inserted in the middle shifts the colours of those after
 * it. Whoever writes, reacts or is named in `unreadBy` should be among the members, as nothing in
 * the types checks it. The names in `defectsByRoom` in records.ts follow 'riverside', 'villa' and
 * 'hotel', so a person taken out of one of these rooms may still have defects assigned there.
 */
export const rooms: readonly RoomScript[] = [
  {
    id: 'everyone',
    emoji: '🏠',
    title: 'Everyone',
    members: ['claire', ...colleagues.slice(1)],
    visibility: 'pool',
    label: 'office',
    quietHours: 26,
    isEveryone: true,
    conversation: [
      [
        say(
          'claire',
          'Welcome to our new workspace! Each site has its own conversation. Photos, plans and defects go there, not into e-mails.',
          {
            reactions: { tom: '🎉', marco: '👍', priya: '👍', jonas: '🎉' },
          },
        ),
      ],
      [
        say('ines', '@everyone please hand in your hours for last month by Friday noon.'),
        say('jonas', 'Done.'),
        say('luc', 'Done aussi.'),
        say('karim', 'Tomorrow, promised 🙈'),
      ],
      [
        say(
          'claire',
          'We have won the tender for the Green Street Clinic! Thank you all. Drinks on Thursday at six, in the yard.',
          {
            reactions: { tom: '🥳', ines: '🥳', marco: '🍻', hannah: '👏', priya: '🥳', emma: '❤️', sofia: '👏' },
          },
        ),
        say('hannah', 'Wonderful news!'),
        say('karim', 'I bring the barbecue.', { reactions: { claire: '🔥', luc: '🔥' } }),
      ],
    ],
  },
  {
    id: 'riverside',
    emoji: '🏗️',
    title: 'Riverside Apartments',
    members: ['marco', 'claire', 'tom', 'luc', 'priya', 'jonas', 'sofia', 'karim', 'hannah', 'emma'],
    visibility: 'pool',
    label: 'site',
    address: ['12 Quai du Wault, 59800 Lille', 50.6353, 3.0522],
    quietHours: 0.2,
    unreadBy: ['claire'],
    conversation: [
      [say('tom', minutes, { reactions: { marco: '👍', luc: '🥐', emma: '👍' } })],
      [
        send('emma', { plan: 0 }, undefined),
        send('emma', { plan: 1 }, undefined),
        say('emma', 'Here are the corrected plans, with the new meter cupboards.'),
        say('priya', 'That fits. Thank you!', { answers: 1 }),
      ],
      [
        send('karim', 'film', 'Last beam of the fourth floor 🎬', {
          reactions: { marco: '🤩', claire: '👏', luc: '💪' },
        }),
        say('marco', 'Like a feather.'),
      ],
      [
        send('marco', 'voice', 'The inspector comes at two, not at three. Could somebody open the roof hatch before?'),
        say('jonas', 'I do it.', { answers: 1 }),
      ],
      [
        photo('luc', 'crack', 2, 'Found this behind the formwork, axis C, second floor. Should we worry?'),
        say('emma', 'Is it wider than a fingernail?', { answers: 1 }),
        say('luc', 'No, half of that.'),
        say('emma', 'Then it comes from drying. Mark it and measure it again on Friday.'),
        say('marco', 'I have written it down as a defect so that we don’t forget.'),
      ],
      [
        photo('karim', 'site', 3, 'Good morning from above ☀️', { reactions: { hannah: '😍', sofia: '😍' } }),
        say('tom', '@claire the bank wants to see the site on Thursday. Can you be there at ten?'),
        say('marco', 'I make sure that the ground floor is swept.'),
      ],
    ],
  },
  {
    id: 'leaders',
    emoji: '🧭',
    title: 'Leaders',
    members: ['claire', 'tom', 'ines'],
    visibility: 'administrator',
    label: 'office',
    quietHours: 3,
    unreadBy: ['claire'],
    conversation: [
      [
        say(
          'ines',
          'Two candidates for the apprenticeship. I like the second one: she already knows how to read a plan.',
        ),
        say('claire', 'Invite her for a day on site with Marco.'),
      ],
      [
        say(
          'tom',
          'Harbour Hotel runs 6 days late because of the lift shaft. We can win back four if the tilers start from the top.',
        ),
        say('claire', 'Do that, and tell the client today. They must not hear it from somebody else.', {
          reactions: { tom: '👍' },
        }),
      ],
      [say('ines', 'The insurance has agreed to pay for the broken window. 🎉'), say('tom', 'At last!')],
    ],
  },
  {
    id: 'villa',
    emoji: '🏡',
    title: 'Villa Dumas',
    members: ['hannah', 'claire', 'emma', 'jonas', 'paul'],
    label: 'site',
    address: ['3 Allée des Tilleuls, 59700 Marcq-en-Barœul', 50.6689, 3.0951],
    quietHours: 1.5,
    unreadBy: ['claire', 'jonas'],
    conversation: [
      [
        say('hannah', 'Hello Paul, this is where you can follow the works on your house and ask us anything.'),
        say('paul', 'Great idea, thank you! We are very curious.', { reactions: { hannah: '😊' } }),
      ],
      [
        photo('jonas', 'site', 6, 'The roof structure is up.'),
        say('paul', 'Wow! My children want to know whether there is room for a tree house.', { answers: 1 }),
        say('emma', 'There is always room for a tree house.', { reactions: { paul: '❤️', jonas: '🌳' } }),
      ],
      [
        photo('hannah', 'tiling', 1, 'Which one for the kitchen? This is the green one that you liked.'),
        say('paul', 'The green one, we are sure now. Could you also show us the joints in grey?'),
      ],
    ],
  },
  {
    id: 'tanneurs',
    emoji: '🧱',
    title: '14 rue des Tanneurs',
    members: ['luc', 'claire', 'karim', 'ines', 'sofia'],
    visibility: 'pool',
    label: 'site',
    address: ['14 rue des Tanneurs, 59000 Lille', 50.6341, 3.0634],
    quietHours: 5,
    unreadBy: ['claire'],
    conversation: [
      [
        say('luc', 'Bonjour à tous, on commence la démolition de la cloison du premier lundi.'),
        say('ines', "J'ai prévenu les voisins et affiché l'avis dans l'entrée."),
        say('karim', 'La benne est réservée pour 7h30.'),
      ],
      [
        photo('luc', 'crack', 4, 'Surprise derrière la cloison : un vieux mur en briques, en très bon état.'),
        say('claire', 'Magnifique ! On le garde apparent si le client est d’accord.', {
          answers: 1,
          reactions: { luc: '😍' },
        }),
      ],
      [
        say('sofia', 'Les arrivées d’eau sont déplacées. Essai de pression demain matin.'),
        say('luc', 'Parfait, je referme jeudi alors.'),
      ],
    ],
  },
  {
    id: 'hotel',
    emoji: '🏨',
    title: 'Harbour Hotel, phase 2',
    members: ['tom', 'claire', 'hannah', 'priya', 'sofia', 'jonas'],
    visibility: 'pool',
    label: 'site',
    address: ['1 Place du Minck, 59140 Dunkerque', 51.0388, 2.3742],
    quietHours: 8,
    conversation: [
      [
        say('hannah', 'Rooms 201 to 212 are tiled.'),
        photo('hannah', 'tiling', 3),
        say('tom', 'Two days early. Chapeau!', { answers: 1 }),
      ],
      [
        photo('priya', 'wiring', 1, 'Second floor is live.'),
        say('tom', 'Then the painters can finally switch on a lamp.'),
        say('sofia', 'Hot water follows tomorrow 🚿'),
      ],
    ],
  },
  {
    id: 'school',
    emoji: '🎒',
    title: 'École Jean-Macé',
    members: ['hannah', 'luc', 'priya', 'ines'],
    visibility: 'pool',
    label: 'site',
    address: ['22 rue Jean-Macé, 59200 Tourcoing', 50.7239, 3.1612],
    quietHours: 30,
    conversation: [
      [
        say('ines', 'La mairie confirme : travaux bruyants uniquement pendant les vacances ou après 16h30.'),
        say('hannah', 'Compris, nous décalons le carottage.'),
      ],
      [
        photo('luc', 'site', 7, 'Le préau prend forme. Les élèves nous ont fait un dessin !', {
          reactions: { ines: '🥹', hannah: '❤️' },
        }),
      ],
    ],
  },
  {
    id: 'clinic',
    emoji: '🏥',
    title: 'Green Street Clinic',
    members: ['tom', 'claire', 'emma', 'marco'],
    visibility: 'pool',
    label: 'site',
    status: 'TO_DO',
    address: ['5 rue Verte, 59650 Villeneuve-d’Ascq', 50.6232, 3.1445],
    quietHours: 20,
    conversation: [
      [
        say('tom', 'Kick-off is on the first of next month. Emma, when can we have the foundation plan?'),
        say('emma', 'A first version on Wednesday.'),
        send('emma', { plan: 2 }, undefined),
        say('tom', 'You are faster than your calendar.', { answers: 1 }),
      ],
    ],
  },
  {
    id: 'brewery',
    emoji: '🍺',
    title: 'Old Brewery Lofts',
    members: ['marco', 'jonas', 'priya', 'emma'],
    visibility: 'pool',
    label: 'site',
    address: ['40 rue du Moulin, 59100 Roubaix', 50.6927, 3.1778],
    quietHours: 50,
    conversation: [
      [
        say('jonas', 'The old beams are sound. We only have to replace two of eighteen.'),
        say('emma', 'That makes my day. Please keep the two, I would like to have tables made of them.', {
          reactions: { jonas: '💡' },
        }),
      ],
      [
        send('marco', { place: ['Old Brewery, rear gate', 50.6929, 3.1781] }),
        say('marco', 'Deliveries through the rear gate from now on.'),
      ],
    ],
  },
  {
    id: 'parking',
    emoji: '🅿️',
    title: 'Station car park',
    members: ['karim', 'tom', 'luc'],
    visibility: 'pool',
    label: 'site',
    address: ['Place des Buisses, 59800 Lille', 50.6372, 3.0709],
    quietHours: 75,
    conversation: [
      [
        say('karim', 'Asphalt is down on level 2. Nobody drives on it before Thursday!'),
        say('tom', 'Barrier is up.'),
        photo('karim', 'site', 5),
      ],
    ],
  },
  {
    id: 'masonry',
    emoji: '🧱',
    title: 'Masonry',
    members: ['luc', 'marco', 'karim'],
    visibility: 'pool',
    label: 'trade',
    quietHours: 28,
    conversation: [
      [
        say('luc', 'New mixer: please rinse it at once, not “after the break”.', { reactions: { karim: '😇' } }),
        photo('luc', 'delivery', 2, 'These are the bricks with the right colour. Lot 4417.'),
      ],
    ],
  },
  {
    id: 'electrical',
    emoji: '⚡',
    title: 'Electrical',
    members: ['priya', 'tom', 'hannah'],
    visibility: 'pool',
    label: 'trade',
    quietHours: 33,
    conversation: [
      [
        photo('priya', 'wiring', 2, 'How a board should look when you leave it.'),
        say('hannah', 'Framed and hung up in the container.', { answers: 1, reactions: { priya: '😂' } }),
      ],
    ],
  },
  {
    id: 'carpentry',
    emoji: '🪚',
    title: 'Carpentry',
    members: ['jonas', 'emma', 'marco'],
    visibility: 'pool',
    label: 'trade',
    quietHours: 54,
    conversation: [
      [
        say('jonas', 'Oak is 12 % dearer from next month. If you need some for the villa, say so this week.'),
        say('emma', 'Forty metres, please.'),
      ],
    ],
  },
  {
    id: 'plumbing',
    emoji: '🔧',
    title: 'Plumbing & heating',
    members: ['sofia', 'hannah', 'marco'],
    visibility: 'pool',
    label: 'trade',
    quietHours: 58,
    conversation: [
      [
        say('sofia', 'The press tool is back from repair. It lives in my van, ask before you take it.'),
        say('marco', 'I only borrowed it once…', { isDeleted: true }),
        say('sofia', 'I have seen that 😄'),
      ],
    ],
  },
  {
    id: 'tools',
    emoji: '🚚',
    title: 'Tools & vehicles',
    members: ['karim', 'ines', 'luc', 'jonas', 'sofia', 'priya'],
    visibility: 'pool',
    label: 'office',
    quietHours: 12,
    conversation: [
      [
        say('ines', 'Van 3 has its inspection on Tuesday. Who drives it there?'),
        say('karim', 'I do. It needs new wipers anyway.', { answers: 1 }),
      ],
      [
        say('jonas', 'Has anybody seen the long spirit level?'),
        photo('luc', 'tiling', 4, 'Guess who.', { answers: 1, reactions: { jonas: '🙄' } }),
      ],
    ],
  },
  {
    id: 'safety',
    emoji: '🦺',
    title: 'Health & safety',
    members: ['tom', ...colleagues.filter((id) => id !== 'tom')],
    visibility: 'pool',
    label: 'office',
    quietHours: 46,
    conversation: [
      [
        say('tom', '112 days without an accident. Let us make it 113.', {
          reactions: { claire: '💪', marco: '💪', sofia: '💪' },
        }),
        say('tom', 'Heat on Thursday and Friday: we start at six and stop at two. There is water in every container.'),
      ],
    ],
  },
  {
    id: 'tenders',
    emoji: '📐',
    title: 'Quotes & tenders',
    members: ['claire', 'tom', 'emma', 'ines'],
    label: 'office',
    quietHours: 22,
    conversation: [
      [
        say('emma', 'The town library is looking for somebody to rebuild its reading room. Small, but beautiful.'),
        say('claire', 'We make an offer. Tom, could you look at the scaffolding costs?'),
        say('tom', 'By Friday.'),
      ],
    ],
  },
  {
    id: 'holidays',
    emoji: '🌴',
    title: 'Holidays & absences',
    members: ['ines', ...colleagues.filter((id) => id !== 'ines')],
    visibility: 'pool',
    label: 'office',
    quietHours: 70,
    conversation: [
      [
        say('sofia', 'I am away from the 3rd to the 14th. Porto is calling!'),
        say('ines', 'Approved. Bring back some pastéis.', { answers: 1, reactions: { sofia: '😋', karim: '😋' } }),
      ],
    ],
  },
  {
    id: 'showcase',
    emoji: '📷',
    title: 'Photos of the week',
    members: ['emma', 'claire', 'marco', 'hannah', 'karim', 'jonas'],
    visibility: 'pool',
    label: 'office',
    quietHours: 40,
    conversation: [
      [
        photo('karim', 'site', 1, 'Sunset shift', { forwardedFrom: 'parking', reactions: { emma: '😍' } }),
        photo('marco', 'site', 8),
        photo('hannah', 'tiling', 0, 'My favourite bathroom so far'),
        say('emma', 'All three go on the website.'),
      ],
    ],
  },
  {
    id: 'orchard',
    emoji: '🍎',
    title: 'Orchard Houses',
    members: ['hannah', 'claire', 'luc'],
    visibility: 'pool',
    label: 'site',
    status: 'DONE',
    address: ['8 Chemin des Vergers, 59710 Mérignies', 50.5018, 3.1101],
    quietHours: 900,
    isArchived: true,
    conversation: [
      [
        say('hannah', 'Keys handed over. The family is happy, and so am I.', {
          reactions: { claire: '🎉', luc: '🎉' },
        }),
        say('claire', 'Well done! I archive this conversation.'),
      ],
    ],
  },
];

/** The second workspace, in French. */
export const workshopRooms: readonly RoomScript[] = [
  {
    id: 'atelier',
    emoji: '👋',
    title: 'Tout le monde',
    members: ['claire', 'luc', 'karim', 'ines'],
    visibility: 'pool',
    quietHours: 29,
    isEveryone: true,
    conversation: [
      [
        say('claire', "Bienvenue à l'Atelier Vauban. Ici, nous parlons des petits chantiers de rénovation."),
        say('luc', 'Parfait, je range mes carnets.', { reactions: { claire: '😄' } }),
      ],
    ],
  },
  {
    id: 'bellevue',
    emoji: '🪟',
    title: 'Chantier Bellevue',
    members: ['luc', 'claire', 'karim'],
    visibility: 'pool',
    address: ['7 rue Bellevue, 62000 Arras', 50.2896, 2.7772],
    quietHours: 4,
    unreadBy: ['claire'],
    conversation: [
      [
        photo('luc', 'site', 2, 'Échafaudage monté et contrôlé.'),
        send('claire', { plan: 3 }, undefined),
        say('karim', 'Les fenêtres arrivent jeudi à 8 h.'),
      ],
      [
        photo('karim', 'delivery', 3, 'Livraison complète. Rien de cassé !', { reactions: { luc: '👍' } }),
        say('luc', '@claire il nous faut ta signature pour la réception.'),
      ],
    ],
  },
  {
    id: 'boutique',
    emoji: '🥖',
    title: 'Boulangerie rue Nationale',
    members: ['karim', 'claire', 'ines'],
    visibility: 'pool',
    address: ['31 rue Nationale, 59800 Lille', 50.6355, 3.0601],
    quietHours: 52,
    conversation: [
      [
        say('ines', 'Le boulanger demande si on peut finir avant la galette des rois.'),
        say('karim', 'Si on est payés en galettes, oui.', { reactions: { claire: '👑', ines: '😂' } }),
      ],
    ],
  },
  {
    id: 'devis',
    emoji: '🧾',
    title: 'Devis en cours',
    members: ['ines', 'claire'],
    quietHours: 76,
    conversation: [
      [say('ines', 'Trois devis partis ce matin, deux relances prévues vendredi.'), say('claire', 'Merci !')],
    ],
  },
  {
    id: 'idees',
    emoji: '💡',
    title: 'Idées',
    members: ['claire', 'luc', 'karim', 'ines'],
    visibility: 'pool',
    quietHours: 120,
    conversation: [
      [
        say('luc', 'Et si on proposait aussi les enduits à la chaux ?'),
        say('claire', 'Excellente idée. Parlons-en lundi.', { answers: 1 }),
      ],
    ],
  },
];

/** Where people in those rooms say they are. */
export const sentPlaces = rooms
  .flatMap(({ conversation }) => conversation.flat())
  .flatMap(({ sends }) => {
    // `sends` may be undefined or one of the strings 'film' and 'voice', and `in` throws on both.
    // The check of the type therefore has to come first; after it, only photos and plans are left
    // to be turned away by the missing `place`.
    if (typeof sends !== 'object' || !('place' in sends)) return [];
    // The name in front is skipped, since only the coordinates are wanted. The order is the same
    // as in an Address: latitude, then longitude.
    const [, latitude, longitude] = sends.place;
    // An array of one, which `flatMap` unpacks, while the empty array above leaves nothing behind.
    // As the scripts stand, the result has a single entry, from 'brewery'. `workshopRooms` isn't
    // searched, so a place sent there would have to be added to the chain.
    return [{ latitude, longitude }];
  });
