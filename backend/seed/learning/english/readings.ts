/**
 * Supplies twelve short readings, which the seed callback in index.ts turns into HTML, in this
 * order. Each string in english becomes one paragraph, so a paragraph must not be spread over two
 * strings. The words string is cut at " / ", with both spaces, and each piece becomes one list
 * item: the entry for Zhang Qian gives five items, from emperor to spice. A ； inside a piece does
 * not split it, so "pot 锅；壶" stays one item. The title is stored unchanged, English first and then
 * Chinese. Quotation marks and apostrophes are typographic because straight single quotes would
 * end the strings.
 */
export const readings: { title: string; english: string[]; words: string }[] = [
  {
    title: 'The Crow and the Pitcher 乌鸦喝水',
    english: [
      'A thirsty crow found a pitcher with a little water in it. But the neck of the pitcher was long and narrow, and the crow could not reach the water.',
      'She thought for a while. Then she picked up a small stone and dropped it into the pitcher. She did this again and again. With every stone the water rose a little higher.',
      'At last the water came near the top, and the clever crow had a good drink.',
    ],
    words: 'thirsty 口渴的 / narrow 狭窄的 / reach 够到 / rise 上升',
  },
  {
    title: 'The Fox and the Grapes 狐狸和葡萄',
    english: [
      'One hot day a fox saw some fine grapes high above his head. “Just the thing for a thirsty fox,” he said.',
      'He took a run and jumped, but he missed. He tried again and again. Still he could not reach them.',
      'At last he walked away with his nose in the air. “I am sure they are sour,” he said.',
    ],
    words: 'grape 葡萄 / miss 没抓住 / sour 酸的 / sour grapes 酸葡萄（得不到就说不好）',
  },
  {
    title: 'The Tortoise and the Hare 龟兔赛跑',
    english: [
      'A hare laughed at a tortoise because he was so slow. “Let us run a race,” the tortoise answered.',
      'The hare ran far ahead and lay down for a nap. The tortoise walked on and on and never stopped.',
      'When the hare woke up, he ran as fast as he could. But the tortoise was already there. Slow and steady wins the race.',
    ],
    words: 'laugh at 嘲笑 / nap 小睡 / steady 稳定的 / race 比赛',
  },
  {
    title: 'Why Do Leaves Change Colour? 树叶为什么会变色',
    english: [
      'In spring and summer leaves are green because they are full of chlorophyll. With its help a tree makes food from sunlight, air and water.',
      'In autumn the days get shorter and colder. The tree stops making food, and the green slowly disappears. Now we can see the yellow and orange that were in the leaf all the time.',
      'When the leaves have fallen, the tree rests until spring.',
    ],
    words: 'chlorophyll 叶绿素 / sunlight 阳光 / disappear 消失 / rest 休息',
  },
  {
    title: 'A Letter from Camp 来自夏令营的信',
    english: [
      'Dear Mum and Dad, I have been at camp for three days now. Our tent is next to a small lake. On the first night I could not sleep because the frogs were so loud!',
      'Yesterday we learned to read a map. My group got lost, but in the end we found the way by the sun.',
      'Tomorrow we are going to cook for everyone. Please tell Grandma that I wash my own socks. Love, Xiaoman',
    ],
    words: 'tent 帐篷 / frog 青蛙 / get lost 迷路 / in the end 最后',
  },
  {
    title: 'Tea: A Drink with a Story 茶的故事',
    english: [
      'People in China have been drinking tea for thousands of years. An old story says that some leaves fell into a pot of hot water, and the drink smelled so good that it was tasted.',
      'Green tea, black tea and oolong all come from the same kind of plant. What makes them different is the way the leaves are treated after picking.',
      'In many homes a cup of tea is the first thing that a guest is given.',
    ],
    words: 'pot 锅；壶 / treat 处理 / pick 采摘 / guest 客人；英语里的 black tea 就是红茶',
  },
  {
    title: 'The Moon and the Tides 月亮和潮汐',
    english: [
      'Have you ever built a sandcastle and found it gone a few hours later? The sea comes in and goes out, usually twice a day. We call this the tide.',
      'It is the moon that moves the sea. The moon pulls at the earth, and the water on the near side rises a little. As the earth turns, each beach has its high tide and its low tide.',
      'When sun, moon and earth stand in one line, the tides are the highest.',
    ],
    words: 'tide 潮汐 / pull 拉 / beach 海滩 / in one line 成一条直线',
  },
  {
    title: 'How to Remember New Words 怎样记单词',
    english: [
      'Do not learn fifty words in one evening. Ten words a day, every day, is much better.',
      'Say the word aloud, write it once, and make a sentence about yourself with it. “My grandmother is patient” stays in your head longer than “patient: 有耐心的”.',
      'Look at the words again the next day, after a week and after a month. What you meet often, you keep.',
    ],
    words: 'aloud 出声地 / patient 有耐心的 / stay 停留 / keep 保留；记住',
  },
  {
    title: 'Zhang Qian and the Silk Road 张骞与丝绸之路',
    english: [
      'More than two thousand years ago, the emperor sent Zhang Qian to the far west. On the way he was caught and held for about ten years, but he never forgot his task.',
      'At last he escaped and went on. When he came home, he told the emperor about horses, grapes and countries that nobody at court had heard of.',
      'Later, merchants followed his road. They carried silk to the west and brought back glass, spices and new ideas.',
    ],
    words: 'emperor 皇帝 / task 任务 / escape 逃脱 / merchant 商人 / spice 香料',
  },
  {
    title: 'A Day without a Phone 没有手机的一天',
    english: [
      'Last Saturday our family put all phones into a box. At first it was strange. My father touched his empty pocket every ten minutes.',
      'Then we found an old chess set. After lunch we walked to the river and talked about my parents’ school days. I had never heard those stories before.',
      'In the evening we opened the box again. There were forty-two messages, and none of them was important.',
    ],
    words: 'strange 奇怪的 / pocket 口袋 / chess 国际象棋 / message 消息',
  },
  {
    title: 'Bees Can Dance 蜜蜂会跳舞',
    english: [
      'When a bee has found many flowers, she flies home and dances. If the flowers are near, she dances in a circle. If they are far away, she walks in a line, shakes her body and turns back, like the number eight.',
      'The line shows the way, and the time of the shaking tells how far it is. The other bees touch her, learn the dance and fly off.',
      'A bee cannot speak, but she can give you an address.',
    ],
    words: 'circle 圆圈 / shake 摇动 / touch 触摸 / address 地址',
  },
  {
    title: 'The Old Man Who Moved Mountains 愚公移山',
    english: [
      'An old man lived behind two great mountains. Whenever his family went out, they had to walk a long way around. So they began to dig.',
      'A neighbour laughed: “You are nearly ninety. How can you move a mountain?” The old man answered: “When I die, there will be my children, and their children. But the mountains do not grow.”',
      'In the story, the gods were so moved that they carried the mountains away.',
    ],
    words: 'dig 挖 / whenever 每当 / neighbour 邻居 / be moved 被感动',
  },
]
