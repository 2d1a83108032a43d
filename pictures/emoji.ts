/**
 * Holds ordered lists of emoji names, written as text blocks and split at whitespace, so that line
 * breaks and indentation separate names just as spaces do. Two of the lists stand for numbered
 * codes: a name's position is its meaning, and inserting one in the middle shifts all later ones.
 * A block has to start and end with a name, since whitespace at either edge would add an empty
 * entry.
 */
const list = (names: string) => names.split(/\s+/)

/** Pictures for the emoji codes in chats, in the order of src/common/emoji.ts. */
export const emojiNames = list(
  `slightly-smiling-face grinning-face-with-smiling-eyes face-with-tears-of-joy smiling-face-with-hearts
  smiling-face-with-smiling-eyes face-blowing-a-kiss winking-face-with-tongue smirking-face thinking-face
  face-with-raised-eyebrow face-with-open-mouth crying-face loudly-crying-face pouting-face expressionless-face
  sleeping-face face-with-spiral-eyes face-with-thermometer face-with-medical-mask person-facepalming clapping-hands
  thumbs-up thumbs-down handshake folded-hands flexed-biceps ok-hand victory-hand hugging-face rose red-heart
  broken-heart wrapped-gift birthday-cake party-popper red-envelope sun crescent-moon star hot-beverage
  clinking-beer-mugs four-leaf-clover fire red-paper-lantern candle japanese-congratulations-button cat-face dog-face`,
)

/** Emoji of the children's mini-app, in the order of their numbers. */
export const childrenEmoji = list(
  `pensive-face heart-hands smiling-face-with-hearts astonished-face loudly-crying-face see-no-evil-monkey
  grimacing-face flexed-biceps face-screaming-in-fear person-gesturing-no nerd-face disappointed-face waving-hand
  angry-face pouting-face face-with-steam-from-nose sleeping-face thinking-face pleading-face heart-with-ribbon
  face-with-tears-of-joy bear winking-face`,
)

/**
 * Sticker names by set. The sets differ in length (20, 20 and 21 names), so a reader can't assume
 * a fixed count, and `panda` is in two of them, so a name alone doesn't identify its set.
 */
export const datingStickers = {
  lunetta: list(
    `smiling-face-with-heart-eyes face-blowing-a-kiss smiling-face-with-hearts flushed-face winking-face hugging-face
    star-struck kissing-face-with-closed-eyes melting-face face-holding-back-tears love-letter heart-with-arrow
    two-hearts sparkling-heart growing-heart bouquet ring kiss-mark heart-hands wedding`,
  ),
  oldStyle: list(
    `red-paper-lantern red-envelope dragon panda lotus teapot moon-cake dumpling firecracker folding-hand-fan
    cherry-blossom carp-streamer tangerine full-moon chopsticks pine-decoration kite scroll phoenix-bird peach`,
  ),
  animals: list(
    `cat-face dog-face rabbit-face bear panda fox hamster koala tiger-face lion pig-face frog monkey-face
    front-facing-baby-chick penguin unicorn owl mouse-face cow-face polar-bear wolf`,
  ),
}
