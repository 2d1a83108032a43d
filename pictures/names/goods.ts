/*
 * Turns a plain word list into a record from seed image path to emoji, so adding a word adds a
 * picture. Each word serves both as file name and as emoji name.
 */
import { emoji, type Picture } from '../shapes'

/** Offerings, burnables and gifts of the seeded shops: `/seed/things/red-apple.png` and so on. */
const things = `
  red-apple tangerine pear peach grapes banana watermelon pineapple mango cherries strawberry lemon
  cooked-rice steaming-bowl dumpling rice-ball moon-cake bread shortcake birthday-cake cookie candy honey-pot
  fish poultry-leg meat-on-bone shrimp egg leafy-green sake wine-glass teapot teacup-without-handle
  bouquet rose tulip sunflower white-flower cherry-blossom lotus candle red-paper-lantern firecracker red-envelope
  yen-banknote coin money-bag house-with-garden automobile mobile-phone television t-shirt dress coat mans-shoe watch
  wrapped-gift teddy-bear crown rocket racing-car ring gem-stone trophy balloon lollipop ice-cream star glowing-star
  sparkling-heart red-heart kite unicorn castle party-popper ferris-wheel carousel-horse rainbow`

/**
 * The list starts with a line break. Without trim, split would give an empty first name and an
 * entry for `/seed/things/.png`.
 */
export default Object.fromEntries(
  things
    .trim()
    .split(/\s+/)
    .map((name) => [`/seed/things/${name}.png`, emoji(name, 200)]),
) satisfies Record<string, Picture>
