/** Lessons in the format of chinese.ts. */
export default `
# 英语 七年级 上册 通用版
## 1
视频|Hello and goodbye|打招呼、问候和道别|waving-hand
= Hello!
Good morning. My name is Lin Tao.
Nice to meet you.
Nice to meet you, too.
= How are you?
How are you today?
I'm fine, thank you. And you?
I'm very well, thanks.
= Goodbye!
See you tomorrow.
Have a nice day!
Bye-bye.
课件|am、is、are 怎么选|口诀：我用 am，你用 are|bookmark-tabs
= 看主语
I am a student. 我是一名学生。
You are my friend. 你是我的朋友。
He is tall. She is kind. It is a cat.
= 复数都用 are
We are in Class Two.
They are my parents.
= 否定和疑问
He is not late. 他没有迟到。
Is he late? No, he isn't.
课件|介绍我的家人|This is … 和 These are …|house
= 介绍一个人
This is my mother. She is a nurse.
That is my brother. He is ten.
= 介绍几个人
These are my grandparents.
Those are my cousins.
= 写一写
贴一张全家福，用 This is 和 These are 写五句话。
## 2
视频|My school day|一天的校园生活|school
= In the morning
I get up at half past six.
I go to school by bike.
Classes begin at eight o'clock.
= In the afternoon
We have lunch at twelve.
I play basketball with my friends.
School is over at half past four.
= In the evening
I do my homework after dinner.
I read for half an hour.
I go to bed at half past nine.
课件|时间的说法|几点几分怎么说|nine-oclock
= 直接读
7:05 seven five　8:20 eight twenty
= past 和 to
不超过半小时用 past：7:10 ten past seven
超过半小时用 to：7:50 ten to eight
= 特别的两个
15 分是 a quarter：quarter past six
30 分是 half：half past six
课件|第三人称单数|动词为什么要加 s|writing-hand
= 谁是第三人称单数
he、she、it，一个人名，一样东西
My mother works in a hospital.
= 怎么变
一般加 -s：play → plays
以 s、x、sh、ch、o 结尾加 -es：watch → watches
辅音字母加 y，变 y 为 i 加 -es：study → studies
= 疑问和否定
Does he like music? 动词还原。
He doesn't like coffee.
## 3
课件|There is 和 There are|某处有某物|house-with-garden
= 基本句型
There is a tree in the garden.
There are two cats under the tree.
= 就近原则
There is a pen and two books on the desk.
There are two books and a pen on the desk.
= 和 have 不一样
There is：某处有。have：某人有。
There is a map on the wall. I have a map.
视频|At the market|买东西的对话|shopping-cart
= Can I help you?
Can I help you?
Yes, please. I want some apples.
How many do you want?
= How much are they?
How much are they?
They are eight yuan a kilo.
I'll take two kilos.
= Here you are
Here is the money.
Thank you. Have a nice day!
课件|可数和不可数|many 还是 much|bread
= 可数名词
能一个一个数：an apple，three eggs
问数量用 How many：How many eggs?
= 不可数名词
不能一个一个数：water，rice，bread
问数量用 How much：How much water?
= 借一个容器
a glass of milk 一杯牛奶
two bottles of water 两瓶水
`
