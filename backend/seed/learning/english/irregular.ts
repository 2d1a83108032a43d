/** Irregular words in the format of classes.ts, with their further forms after ">". */
export default `
# 不规则动词
## 原形、过去式、过去分词都相同
cut>cut>cut|kʌt|kʌt|切；剪||Cut the paper into two pieces.=把纸剪成两半。
put>put>put|pʊt|pʊt|放||Put your books on the desk.=把书放在桌上。
let>let>let|let|let|让||Let me have a look.=让我看一看。
cost>cost>cost|kɒst|kɔːst|花费（钱）||The pen cost me ten yuan.=这支钢笔花了我十元。
hurt>hurt>hurt|hɜːt|hɜːrt|使受伤；疼痛||He hurt his leg yesterday.=他昨天伤了腿。

## 过去式和过去分词相同
bring>brought>brought|brɪŋ|brɪŋ|带来||She brought some flowers to the classroom.=她带了些花到教室来。
buy>bought>bought|baɪ|baɪ|买||We bought a present for Grandpa.=我们给爷爷买了一份礼物。
build>built>built|bɪld|bɪld|建造||They built the bridge in two years.=他们用两年建成了这座桥。
catch>caught>caught|kætʃ|kætʃ|抓住；赶上||The cat caught a mouse last night.=猫昨晚抓到了一只老鼠。
feel>felt>felt|fiːl|fiːl|感觉||I felt much better this morning.=今天早上我感觉好多了。
find>found>found|faɪnd|faɪnd|找到||I found my key under the sofa.=我在沙发下找到了钥匙。
hear>heard>heard|hɪə|hɪr|听见||Have you heard the news?=你听说那个消息了吗？
keep>kept>kept|kiːp|kiːp|保持；保存||He kept the letter for many years.=那封信他保存了许多年。
leave>left>left|liːv|liːv|离开；留下||The bus left five minutes ago.=公共汽车五分钟前开走了。
lose>lost>lost|luːz|luːz|丢失；输掉||I have lost my watch.=我把手表弄丢了。
make>made>made|meɪk|meɪk|制作；使||My sister made a kite.=姐姐做了一只风筝。
meet>met>met|miːt|miːt|遇见||We met at the school gate.=我们在校门口遇见了。
say>said>said|seɪ|seɪ|说||He said goodbye to his friends.=他向朋友们说了再见。
sleep>slept>slept|sliːp|sliːp|睡觉||The baby slept for three hours.=宝宝睡了三个小时。
spend>spent>spent|spend|spend|花费（时间、钱）||We spent the afternoon in the park.=我们在公园里度过了下午。
teach>taught>taught|tiːtʃ|tiːtʃ|教||Miss Zheng taught us a poem.=郑老师教了我们一首诗。
tell>told>told|tel|tel|告诉||Grandma told us an old story.=奶奶给我们讲了一个古老的故事。
think>thought>thought|θɪŋk|θɪŋk|想；认为||I thought about it for a long time.=这件事我想了很久。
win>won>won|wɪn|wɪn|赢||Our team won the match.=我们队赢了比赛。

## 原形和过去分词相同
become>became>become|bɪˈkʌm|bɪˈkʌm|变成；成为||She became a doctor at last.=她最后成了一名医生。
come>came>come|kʌm|kʌm|来||Spring has come.=春天来了。
run>ran>run|rʌn|rʌn|跑||He ran to school this morning.=他今天早上跑着去上学。

## 三种形式各不相同
begin>began>begun|bɪˈɡɪn|bɪˈɡɪn|开始||The film has already begun.=电影已经开始了。
break>broke>broken|breɪk|breɪk|打破||Who broke the cup?=谁打碎了杯子？
choose>chose>chosen|tʃuːz|tʃuːz|选择||She chose the blue one.=她选了蓝色的那个。
do>did>done|duː|duː|做||I have done my homework.=我已经做完了作业。
draw>drew>drawn|drɔː|drɔː|画||He drew a horse on the wall.=他在墙上画了一匹马。
drink>drank>drunk|drɪŋk|drɪŋk|喝||I drank a glass of milk.=我喝了一杯牛奶。
drive>drove>driven|draɪv|draɪv|驾驶||Dad drove us to the station.=爸爸开车送我们去车站。
eat>ate>eaten|iːt|iːt|吃||We ate noodles for lunch.=我们午饭吃了面条。
fly>flew>flown|flaɪ|flaɪ|飞||The birds have flown to the south.=鸟儿已经飞往南方。
forget>forgot>forgotten|fəˈɡet|fərˈɡet|忘记||I forgot to bring my umbrella.=我忘了带伞。
give>gave>given|ɡɪv|ɡɪv|给||My uncle gave me a book.=叔叔给了我一本书。
go>went>gone|ɡəʊ|ɡoʊ|去||They went to the beach last summer.=去年夏天他们去了海边。
grow>grew>grown|ɡrəʊ|ɡroʊ|生长；种植||The tree has grown very tall.=这棵树长得很高了。
know>knew>known|nəʊ|noʊ|知道；认识||I have known her for six years.=我认识她六年了。
see>saw>seen|siː|siː|看见||Have you ever seen a whale?=你见过鲸吗？
sing>sang>sung|sɪŋ|sɪŋ|唱||She sang a song in English.=她用英语唱了一首歌。
speak>spoke>spoken|spiːk|spiːk|说（语言）||He spoke slowly and clearly.=他说得又慢又清楚。
swim>swam>swum|swɪm|swɪm|游泳||We swam in the lake.=我们在湖里游了泳。
take>took>taken|teɪk|teɪk|拿；带走||Who has taken my pen?=谁拿走了我的钢笔？
write>wrote>written|raɪt|raɪt|写||She has written three letters.=她已经写了三封信。

# 不规则名词
## 改变元音
man>men|mæn|mæn|男人||Two men are waiting outside.=两个男人在外面等着。
woman>women|ˈwʊmən|ˈwʊmən|女人||The women are dancing in the square.=妇女们在广场上跳舞。
foot>feet|fʊt|fʊt|脚；英尺||My feet are cold.=我的脚很冷。
tooth>teeth|tuːθ|tuːθ|牙齿||Brush your teeth twice a day.=每天刷两次牙。
mouse>mice|maʊs|maʊs|老鼠||Three mice ran into the kitchen.=三只老鼠跑进了厨房。

## 词尾特殊
child>children|tʃaɪld|tʃaɪld|孩子||The children are flying kites.=孩子们在放风筝。
leaf>leaves|liːf|liːf|叶子||The leaves are falling.=树叶正在飘落。
knife>knives|naɪf|naɪf|刀||Be careful with those knives.=小心那些刀。

## 单数和复数相同
sheep>sheep|ʃiːp|ʃiːp|绵羊||There are twenty sheep on the hill.=山坡上有二十只绵羊。
deer>deer|dɪə|dɪr|鹿||We saw some deer in the forest.=我们在森林里看见了几只鹿。

# 不规则比较级
## 形容词和副词
good>better>best|ɡʊd|ɡʊd|好的||This is the best film of the year.=这是今年最好的电影。
bad>worse>worst|bæd|bæd|坏的；糟的||The weather is getting worse.=天气越来越糟了。
many>more>most|ˈmeni|ˈmeni|许多（可数）||She has more books than I have.=她的书比我多。
little>less>least|ˈlɪtl|ˈlɪtl|少的|小的|Drink less cola and more water.=少喝可乐，多喝水。
far>farther>farthest|fɑː|fɑːr|远的；远地||My home is farther than yours.=我家比你家远。
`
