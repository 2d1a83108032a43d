/*
 * Lists scenes by subject as functions from a seed to an SVG string, along with two ready-made
 * fragments, a block castle and a child flying a kite. A scene hands its seed to a function that
 * draws a room, still life, landscape, city, street, hall or garden. Only the two fragments are
 * drawn when the module loads; the rest waits until a scene is called. Some childhood scenes add
 * shapes after the backdrop, and as SVG paints in document order, these appear in front. The
 * fragments take no seed, so only what is behind them varies.
 */
import { standing } from '../names/children'
import { icon } from '../shapes'
import { garden, hall, street } from './halls'
import { city, land } from './land'
import { room, still } from './rooms'

/** As children build them: towers, an arch, a flag on top. */
const castleOfBlocks = (() => {
  // The palette and helpers live in a function that is called at once, so the castle is assembled
  // a single time and `castleOfBlocks` holds the finished string. Wood is kept for the arch and
  // the outline of the flag. The other four colours are dealt out so that no tower uses one twice.
  const [red, blue, yellow, green, wood] = ['#ee6a62', '#5aa2ee', '#f8c64f', '#63bd7d', '#e9b27a']
  // `x` and `y` are the upper left corner, so a block's foot is at `y + height`, the sum to check
  // when stacking. The second rectangle is a pale strip along the top, like light on the edge. It
  // stays 10 high whatever the block's height, so it takes a quarter of a block 40 high but less
  // than a fifth of one 54 high.
  const block = (x: number, y: number, width: number, height: number, colour: string) =>
    `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="6" fill="${colour}"/><rect x="${x}" y="${y}" width="${width}" height="10" rx="5" fill="#fff" opacity=".3"/>`
  // `y` is the base of the roof, not its tip. The path starts at the lower left corner, rises 62
  // to a point 44 to the right and ends 88 from the start. That matches the width of the tower
  // blocks, so they can pass on their `x` unchanged; a block of another width would need another
  // roof. A base at 210 puts the tip at 148.
  const roof = (x: number, y: number, colour: string) => `<path d="M${x} ${y}l44-62 44 62Z" fill="${colour}"/>`
  // Stacks blocks from the ground up, the first colour at the bottom. Each is 54 high and the step
  // is 56, which leaves a gap of 2. Four blocks start at y 380, 324, 268 and 212, and the roof's
  // base is 434 - 4 * 56 = 210, again 2 above the topmost. The lowest block ends at 434, the
  // ground line shared with the arch. The roof follows the number of blocks, so one more colour
  // makes a taller tower.
  const tower = (x: number, top: string, ...blocks: string[]) =>
    blocks.map((colour, place) => block(x, 380 - place * 56, 88, 54, colour)).join('') +
    roof(x, 434 - blocks.length * 56, top)
  // The towers cover x 190 to 278 and 472 to 560, and the arch fills 282 to 468 between them, so
  // moving one part opens a gap or an overlap. The arc of radius 49 leaves a doorway 98 wide, from
  // 326 to 424. The top roof has its tip at y 156, and the flagpole starts at 158 to overlap it.
  // The shadow comes first to lie under everything. The two loose blocks end at 450 and 448, lower
  // than the castle, so they look closer.
  return `<ellipse cx="375" cy="438" rx="230" ry="14" opacity=".14"/>${tower(190, red, blue, yellow, green)}${tower(472, blue, red, green, yellow)}
    <path d="M282 434V330H468V434H424a49 49 0 0 0-98 0Z" fill="${wood}"/>${block(282, 276, 58, 52, red)}${block(346, 276, 58, 52, yellow)}${block(410, 276, 58, 52, blue)}${block(331, 220, 88, 54, green)}${roof(331, 218, red)}
    <path d="M375 158V112l42 15-42 15" fill="${yellow}" stroke="${wood}" stroke-width="5" stroke-linejoin="round"/>${block(96, 410, 60, 40, yellow)}${block(600, 404, 44, 44, green)}`
})()

/**
 * The string runs from 236, 392 to 520, 166, a point inside the kite's box, which is 170 wide from
 * 470, 30. It comes first, so the kite and the child are painted over it. The child is scaled by
 * .34, so the string's lower end is at about 371, 318 in the child's own coordinates: (236 - 110)
 * / .34 and (392 - 284) / .34. Changing the child's position or scale means working out that point
 * again.
 */
const flownKite = `<path d="M236 392Q380 330 520 166" fill="none" stroke="#fff" stroke-width="3"/>${icon('kite', 170, '', 470, 30)}<g transform="translate(110 284) scale(.34)">${standing('boy-light', '#4c9bf5', 0.6).content}</g>`

/** A scene is one line: where it is, its light, what is in it. The seed makes each its own. */
type Scene = (seed: number) => string

/**
 * The lists differ in length, from 16 scenes for `work` to 6 for `childhood`, so an index has to
 * be kept within the list it is used on. Rooms name the objects on the furniture, then those on
 * the floor, then the numbers of the people. The people limit the objects on the furniture: `room`
 * has places for three beside two people, but for two among three. An empty string leaves a place
 * bare, as on the sofas and beds. Where strings are joined with `+`, the later one is in front.
 */
export const scenes: Record<string, Scene[]> = {
  work: [
    (seed) => room('morning', seed, 'shelf', 'desk', 'laptop teacup-without-handle', 'potted-plant', [1]),
    (seed) => room('autumn', seed, 'tools', 'desk', 'toolbox wood', 'ladder', [8]),
    (seed) => still('morning', seed, 'toolbox hammer wrench screwdriver nut-and-bolt'),
    (seed) => room('spring', seed, 'clock', 'table', 'bucket sponge lotion-bottle', 'broom potted-plant', [3]),
    (seed) => city('morning', seed, 'street'),
    (seed) => still('autumn', seed, 'briefcase identification-card memo pen', 'linen'),
    (seed) => room('summer', seed, 'chart', 'counter', 'clipboard telephone', 'potted-plant', [5, 12]),
    (seed) =>
      street('summer', seed, [
        ['家政', 'broom'],
        ['维修', 'wrench'],
        ['搬家', 'delivery-truck'],
      ]),
    (seed) => still('summer', seed, 'rescue-workers-helmet safety-vest gloves brick'),
    (seed) => room('rose', seed, 'shelf', 'table', 'sewing-needle thread scissors', 'potted-plant', [13]),
    (seed) => still('dusk', seed, 'laptop headphone teacup-without-handle light-bulb notebook'),
    (seed) => room('autumn', seed, 'clock', 'counter', 'bread croissant cupcake', 'potted-plant', [6]),
    (seed) => still('spring', seed, 'potted-plant bucket gloves seedling'),
    (seed) => room('morning', seed, 'tools', 'desk', 'electric-plug light-bulb', 'toolbox', [20]),
    (seed) => still('morning', seed, 'delivery-truck package package label'),
    (seed) => room('dusk', seed, 'chart', 'desk', 'desktop-computer teacup-without-handle', 'potted-plant', [18]),
  ],
  home: [
    (seed) => room('morning', seed, 'picture', 'sofa', '', 'potted-plant'),
    (seed) => room('spring', seed, 'shelf', 'sofa', '', 'potted-plant', [7]),
    (seed) => room('night', seed, 'picture', 'bed', '', 'potted-plant'),
    (seed) => room('autumn', seed, 'clock', 'table', 'teapot orange-book', 'cat'),
    (seed) => still('spring', seed, 'bucket broom sponge soap bubbles'),
    (seed) => room('summer', seed, 'shelf', 'desk', 'television potted-plant', 'dog'),
    (seed) => still('morning', seed, 'couch-and-lamp potted-plant framed-picture yarn', 'linen'),
    (seed) => room('rose', seed, 'picture', 'bed', '', 'teddy-bear'),
    (seed) => still('autumn', seed, 'house-with-garden key potted-plant'),
    (seed) => room('dusk', seed, 'picture', 'sofa', '', 'cat potted-plant', [11, 14]),
    (seed) => still('summer', seed, 'bathtub lotion-bottle sponge potted-plant bubbles', 'stone'),
    (seed) => land('summer', seed, 'village trees birds'),
    (seed) => still('rose', seed, 'bouquet candle teacup-without-handle closed-book', 'linen'),
    (seed) => room('morning', seed, 'banners', 'table', 'potted-plant teapot', 'potted-plant'),
  ],
  study: [
    (seed) => room('spring', seed, 'board', 'desk', 'books red-apple', 'globe-showing-asia-australia', [9]),
    (seed) => still('morning', seed, 'books graduation-cap pencil glasses'),
    (seed) => room('morning', seed, 'shelf', 'desk', 'open-book teacup-without-handle', 'backpack', [2]),
    (seed) => still('summer', seed, 'globe-showing-asia-australia open-book triangular-ruler pencil straight-ruler'),
    (seed) => still('dusk', seed, 'telescope milky-way ringed-planet notebook'),
    (seed) => room('autumn', seed, 'board', 'table', 'abacus scroll', 'potted-plant', [56]),
    (seed) => still('rose', seed, 'artist-palette paintbrush crayon framed-picture', 'linen'),
    (seed) => still('spring', seed, 'microscope test-tube alembic petri-dish', 'stone'),
    (seed) => hall('spring', seed, '明德书院', 'books'),
    (seed) => still('autumn', seed, 'musical-keyboard violin musical-score musical-note'),
    (seed) => room('summer', seed, 'board', 'desk', 'laptop books', 'backpack', [15, 4]),
    (seed) => still('morning', seed, 'backpack notebook pencil red-apple'),
    (seed) => still('autumn', seed, 'scroll black-nib closed-book candle'),
    (seed) => room('night', seed, 'shelf', 'desk', 'open-book light-bulb', 'potted-plant', [17]),
  ],
  health: [
    (seed) => room('spring', seed, 'care', 'counter', 'stethoscope clipboard', 'potted-plant', [10]),
    (seed) => still('spring', seed, 'stethoscope pill clipboard thermometer', 'stone'),
    (seed) => room('morning', seed, 'care', 'desk', 'microscope clipboard', 'potted-plant', [25]),
    (seed) => still('morning', seed, 'heart-with-ribbon herb teacup-without-handle honey-pot', 'linen'),
    (seed) => still('autumn', seed, 'teapot herb ginger-root brown-mushroom'),
    (seed) => room('rose', seed, 'care', 'bed', '', 'potted-plant', [51]),
    (seed) => still('summer', seed, 'green-salad avocado lemon glass-of-milk', 'linen'),
    (seed) => land('morning', seed, 'water willows birds'),
    (seed) => still('summer', seed, 'running-shoe beverage-box banana stopwatch'),
    (seed) =>
      street('spring', seed, [
        ['药房', 'pill'],
        ['诊所', 'stethoscope'],
        ['牙科', 'tooth'],
      ]),
    (seed) => still('rose', seed, 'lungs stethoscope anatomical-heart', 'stone'),
    (seed) => room('summer', seed, 'care', 'counter', 'adhesive-bandage syringe', 'potted-plant', [27, 30]),
    (seed) => still('night', seed, 'bed crescent-moon glass-of-milk', 'linen'),
    (seed) => still('spring', seed, 'tooth toothbrush glass-of-milk', 'stone'),
  ],
  business: [
    (seed) => city('morning', seed, 'river'),
    (seed) => room('morning', seed, 'chart', 'desk', 'laptop teacup-without-handle', 'potted-plant', [12, 21]),
    (seed) => still('morning', seed, 'chart-increasing briefcase calendar fountain-pen'),
    (seed) =>
      street('autumn', seed, [
        ['茶饮', 'bubble-tea'],
        ['花店', 'bouquet'],
        ['书店', 'books'],
      ]),
    (seed) => still('autumn', seed, 'money-bag seedling coin abacus'),
    (seed) => room('dusk', seed, 'chart', 'table', 'laptop bar-chart', 'potted-plant', [28, 33]),
    (seed) => still('summer', seed, 'rocket laptop light-bulb memo'),
    (seed) => city('dusk', seed, 'river'),
    (seed) => still('spring', seed, 'handshake bouquet fountain-pen page-facing-up', 'linen'),
    (seed) => room('autumn', seed, 'shelf', 'counter', 'shopping-bags coin', 'potted-plant', [23]),
    (seed) => still('rose', seed, 'shopping-bags credit-card ribbon lipstick', 'linen'),
    (seed) => city('summer', seed, 'park'),
  ],
  family: [
    (seed) => hall('morning', seed, '祖德流芳', 'burner'),
    (seed) => hall('autumn', seed, '敬宗堂', 'burner'),
    (seed) => room('autumn', seed, 'banners', 'table', 'steaming-bowl dumpling', '', [55, 32, 35]),
    (seed) => garden('spring', seed),
    (seed) => hall('dusk', seed, '陈氏宗祠', 'candle red-paper-lantern red-paper-lantern'),
    (seed) => still('autumn', seed, 'scroll closed-book black-nib candle'),
    (seed) => land('autumn', seed, 'village trees'),
    (seed) => room('rose', seed, 'banners', 'sofa', '', 'potted-plant', [53, 54]),
    (seed) => still('dusk', seed, 'red-paper-lantern moon-cake teapot tangerine'),
    (seed) => hall('night', seed, '五福临门', 'new year'),
    (seed) => still('rose', seed, 'red-envelope firecracker tangerine candy', 'linen'),
    (seed) => land('morning', seed, 'water pagoda boat'),
  ],
  baby: [
    (seed) => room('rose', seed, 'clock', 'crib', '', 'balloon'),
    (seed) => still('morning', seed, 'baby-bottle teddy-bear socks', 'linen'),
    (seed) => still('rose', seed, 'teddy-bear balloon wrapped-gift candy', 'linen'),
    (seed) => room('spring', seed, 'picture', 'crib', '', 'teddy-bear'),
    (seed) => still('summer', seed, 'playground-slide kite balloon soccer-ball', 'linen'),
    (seed) => still('spring', seed, 'artist-palette crayon puzzle-piece yo-yo', 'linen'),
    (seed) => land('spring', seed, 'field blossom birds'),
    (seed) => still('autumn', seed, 'carousel-horse drum trumpet musical-note'),
    (seed) => room('morning', seed, 'shelf', 'table', 'puzzle-piece crayon open-book', 'teddy-bear', [19]),
    (seed) => still('night', seed, 'crescent-moon teddy-bear closed-book ewe', 'linen'),
  ],
  dating: [
    (seed) => land('night', seed, 'water pavilion boat'),
    (seed) => still('rose', seed, 'bouquet teacup-without-handle love-letter cupcake', 'linen'),
    (seed) => land('rose', seed, 'water bridge blossom'),
    (seed) => room('dusk', seed, 'picture', 'table', 'wine-glass candle spaghetti', '', [36, 29]),
    (seed) => still('dusk', seed, 'ring rose wrapped-gift candle', 'linen'),
    (seed) => city('night', seed, 'river'),
    (seed) => garden('rose', seed, 'bouquet'),
    (seed) => room('rose', seed, 'shelf', 'table', 'teacup-without-handle shortcake', 'potted-plant', [44, 41]),
  ],
  food: [
    (seed) => still('autumn', seed, 'steaming-bowl chopsticks dumpling leafy-green'),
    (seed) => still('rose', seed, 'shortcake strawberry teacup-without-handle cookie', 'linen'),
    (seed) => still('summer', seed, 'watermelon peach grapes tangerine cherries', 'linen'),
    (seed) => still('autumn', seed, 'pot-of-food shrimp brown-mushroom leafy-green hot-pepper'),
    (seed) => still('morning', seed, 'croissant teacup-without-handle egg honey-pot'),
    (seed) => still('dusk', seed, 'moon-cake teapot tangerine chestnut'),
    (seed) => still('spring', seed, 'green-salad bread avocado tomato', 'stone'),
    (seed) =>
      street('dusk', seed, [
        ['面馆', 'steaming-bowl'],
        ['小笼包', 'dumpling'],
        ['甜品', 'custard'],
      ]),
    (seed) => still('summer', seed, 'bubble-tea shaved-ice mango lemon', 'linen'),
    (seed) => room('autumn', seed, 'clock', 'counter', 'pot-of-food bread tomato', '', [16]),
  ],
  city: [
    (seed) => city('morning', seed, 'park'),
    (seed) => city('night', seed, 'street'),
    (seed) => city('rose', seed, 'river'),
    (seed) =>
      street('morning', seed, [
        ['早点', 'dumpling'],
        ['修鞋', 'mans-shoe'],
        ['理发', 'scissors'],
      ]),
    (seed) => city('autumn', seed, 'park'),
    (seed) => city('summer', seed, 'river'),
    (seed) => city('dusk', seed, 'street'),
    (seed) => city('spring', seed, 'park'),
    (seed) =>
      street('night', seed, [
        ['书屋', 'books'],
        ['咖啡', 'hot-beverage'],
        ['唱片', 'optical-disk'],
      ]),
    (seed) => city('night', seed, 'park'),
  ],
  childhood: [
    (seed) => still('morning', seed, 'running-shoe socks teddy-bear', 'linen'),
    (seed) => still('spring', seed, '', 'wood') + castleOfBlocks,
    (seed) => land('spring', seed, 'field trees') + flownKite,
    (seed) => still('autumn', seed, 'chess-pawn teapot teacup-without-handle glasses'),
    (seed) =>
      `${land('summer', seed, 'water birds')}<path d="M0 452Q360 372 750 420V500H0Z" fill="#f6e2b8"/>${icon('umbrella-on-ground', 170, '', 470, 300)}${icon('bucket', 70, '', 380, 410)}`,
    (seed) => still('dusk', seed, 'cat fish', 'linen'),
  ],
  nature: [
    (seed) => land('morning', seed, 'pines birds'),
    (seed) => land('spring', seed, 'water blossom boat'),
    (seed) => land('summer', seed, 'water willows lotus'),
    (seed) => land('autumn', seed, 'trees birds'),
    (seed) => land('dusk', seed, 'water pagoda'),
    (seed) => land('night', seed, 'pines tents'),
    (seed) => land('rose', seed, 'field blossom'),
    (seed) => garden('summer', seed, ''),
    (seed) => land('morning', seed, 'water bridge pavilion'),
    (seed) => land('summer', seed, 'village field trees'),
  ],
}
