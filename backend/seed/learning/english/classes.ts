/**
 * Words by category. Each line has the word, its British and American pronunciation, main meaning, further meanings
 * (may be empty) and sentences with translations.
 */
export default `
# 名词
apple|ˈæpl|ˈæpl|苹果||An apple a day keeps the doctor away.=一天一苹果，医生远离我。
animal|ˈænɪml|ˈænɪml|动物||The panda is my favourite animal.=大熊猫是我最喜欢的动物。
answer|ˈɑːnsə|ˈænsər|答案|v. 回答；答复|Do you know the answer to this question?=你知道这道题的答案吗？
autumn|ˈɔːtəm|ˈɔːtəm|秋天||Leaves turn yellow in autumn.=秋天树叶会变黄。
bridge|brɪdʒ|brɪdʒ|桥||There is an old stone bridge over the river.=河上有一座古老的石桥。
breakfast|ˈbrekfəst|ˈbrekfəst|早餐||I have milk and eggs for breakfast.=我早餐喝牛奶、吃鸡蛋。
building|ˈbɪldɪŋ|ˈbɪldɪŋ|建筑物；楼房||The tall building is our library.=那座高楼是我们的图书馆。
butterfly|ˈbʌtəflaɪ|ˈbʌtərflaɪ|蝴蝶||A butterfly is flying among the flowers.=一只蝴蝶在花丛中飞舞。
calendar|ˈkælɪndə|ˈkælɪndər|日历||I marked your birthday on the calendar.=我在日历上标出了你的生日。
city|ˈsɪti|ˈsɪti|城市||Suzhou is a beautiful city.=苏州是一座美丽的城市。
classmate|ˈklɑːsmeɪt|ˈklæsmeɪt|同班同学||My classmates are very friendly.=我的同学们都很友好。
computer|kəmˈpjuːtə|kəmˈpjuːtər|电脑；计算机||We learn to draw on the computer.=我们学习用电脑画画。
country|ˈkʌntri|ˈkʌntri|国家|乡下；农村|China is a country with a long history.=中国是一个历史悠久的国家。
dictionary|ˈdɪkʃənri|ˈdɪkʃəneri|词典||Look up the new word in the dictionary.=在词典里查一查这个生词。
dream|driːm|driːm|梦；梦想|v. 做梦；梦想|My dream is to become a scientist.=我的梦想是成为一名科学家。
earth|ɜːθ|ɜːrθ|地球|泥土；大地|The earth goes around the sun.=地球围绕太阳转。
elephant|ˈelɪfənt|ˈelɪfənt|大象||The elephant has a long nose.=大象有长长的鼻子。
family|ˈfæməli|ˈfæməli|家庭；家人||There are four people in my family.=我家有四口人。
farmer|ˈfɑːmə|ˈfɑːrmər|农民||The farmer gets up early every day.=这位农民每天起得很早。
festival|ˈfestɪvl|ˈfestɪvl|节日||Spring Festival is the most important festival in China.=春节是中国最重要的节日。
friend|frend|frend|朋友||A friend in need is a friend indeed.=患难见真情。
garden|ˈɡɑːdn|ˈɡɑːrdn|花园||My grandmother grows roses in the garden.=奶奶在花园里种玫瑰。
habit|ˈhæbɪt|ˈhæbɪt|习惯||Reading before bed is a good habit.=睡前读书是个好习惯。
health|helθ|helθ|健康||Sport is good for your health.=运动有益于你的健康。
holiday|ˈhɒlədeɪ|ˈhɑːlədeɪ|假日；假期||Where did you go on holiday?=你去哪里度假了？
homework|ˈhəʊmwɜːk|ˈhoʊmwɜːrk|家庭作业||I finish my homework before dinner.=我在晚饭前完成作业。
hospital|ˈhɒspɪtl|ˈhɑːspɪtl|医院||The nurse works in a children's hospital.=这位护士在儿童医院工作。
idea|aɪˈdɪə|aɪˈdiːə|主意；想法||That is a good idea!=那真是个好主意！
island|ˈaɪlənd|ˈaɪlənd|岛||They live on a small island.=他们住在一个小岛上。
knowledge|ˈnɒlɪdʒ|ˈnɑːlɪdʒ|知识||Knowledge is power.=知识就是力量。
language|ˈlæŋɡwɪdʒ|ˈlæŋɡwɪdʒ|语言||How many languages can you speak?=你会说几种语言？
library|ˈlaɪbrəri|ˈlaɪbreri|图书馆||Please keep quiet in the library.=在图书馆请保持安静。
mountain|ˈmaʊntən|ˈmaʊntn|山；高山||We climbed the mountain last Sunday.=上周日我们爬了山。
museum|mjuˈziːəm|mjuˈziːəm|博物馆||The museum is closed on Mondays.=博物馆星期一闭馆。
neighbour|ˈneɪbə|ˈneɪbər|邻居|美式拼写为 neighbor|Our neighbour often helps us.=我们的邻居常常帮助我们。
ocean|ˈəʊʃn|ˈoʊʃn|海洋||Whales live in the ocean.=鲸生活在海洋里。
parent|ˈpeərənt|ˈperənt|父亲或母亲||My parents both work in the city.=我的父母都在城里工作。
question|ˈkwestʃən|ˈkwestʃən|问题||May I ask you a question?=我可以问你一个问题吗？
rainbow|ˈreɪnbəʊ|ˈreɪnboʊ|彩虹||Look! There is a rainbow in the sky.=看！天上有一道彩虹。
science|ˈsaɪəns|ˈsaɪəns|科学||We do experiments in science class.=我们在科学课上做实验。
season|ˈsiːzn|ˈsiːzn|季节||Spring is the best season for flying kites.=春天是放风筝最好的季节。
teacher|ˈtiːtʃə|ˈtiːtʃər|教师||Our English teacher sings very well.=我们的英语老师唱歌很好听。
umbrella|ʌmˈbrelə|ʌmˈbrelə|雨伞||Take an umbrella with you. It may rain.=带上雨伞吧，可能会下雨。
vegetable|ˈvedʒtəbl|ˈvedʒtəbl|蔬菜||Eat more vegetables and less sugar.=多吃蔬菜，少吃糖。
village|ˈvɪlɪdʒ|ˈvɪlɪdʒ|村庄||The village is at the foot of the hill.=村庄在山脚下。
weather|ˈweðə|ˈweðər|天气||What is the weather like today?=今天天气怎么样？
window|ˈwɪndəʊ|ˈwɪndoʊ|窗户||Could you open the window, please?=请把窗户打开，好吗？
world|wɜːld|wɜːrld|世界||She wants to travel around the world.=她想环游世界。

# 动词
agree|əˈɡriː|əˈɡriː|同意||I agree with you.=我同意你的看法。
arrive|əˈraɪv|əˈraɪv|到达||The train arrives at eight o'clock.=火车八点钟到达。
ask|ɑːsk|æsk|问；请求||If you don't understand, please ask.=如果不明白，请提问。
believe|bɪˈliːv|bɪˈliːv|相信||I believe you can do it.=我相信你能做到。
borrow|ˈbɒrəʊ|ˈbɑːroʊ|借入||Can I borrow your ruler?=我可以借用你的尺子吗？
carry|ˈkæri|ˈkæri|搬；携带||Let me carry the box for you.=我来帮你搬箱子。
change|tʃeɪndʒ|tʃeɪndʒ|改变|n. 变化；零钱|The weather changes quickly here.=这里的天气变化很快。
clean|kliːn|kliːn|打扫；弄干净|adj. 干净的|We clean the classroom every afternoon.=我们每天下午打扫教室。
climb|klaɪm|klaɪm|爬；攀登||Monkeys can climb trees quickly.=猴子爬树很快。
collect|kəˈlekt|kəˈlekt|收集||My brother collects stamps.=我哥哥收集邮票。
compare|kəmˈpeə|kəmˈper|比较||Compare the two pictures and find the differences.=比较两幅图，找出不同之处。
cook|kʊk|kʊk|烹调；做饭|n. 厨师|My father cooks dinner at weekends.=爸爸周末做晚饭。
dance|dɑːns|dæns|跳舞|n. 舞蹈|The girls are dancing on the stage.=女孩们正在台上跳舞。
decide|dɪˈsaɪd|dɪˈsaɪd|决定||We decided to go by bike.=我们决定骑自行车去。
discover|dɪˈskʌvə|dɪˈskʌvər|发现||Who discovered this cave?=是谁发现了这个山洞？
enjoy|ɪnˈdʒɔɪ|ɪnˈdʒɔɪ|享受；喜欢||I enjoy listening to music.=我喜欢听音乐。
explain|ɪkˈspleɪn|ɪkˈspleɪn|解释||Could you explain this sentence to me?=你能给我解释一下这个句子吗？
finish|ˈfɪnɪʃ|ˈfɪnɪʃ|完成||Have you finished your drawing?=你画完了吗？
follow|ˈfɒləʊ|ˈfɑːloʊ|跟随；遵循||Please follow the rules.=请遵守规则。
help|help|help|帮助||Can you help me with my English?=你能帮我学英语吗？
improve|ɪmˈpruːv|ɪmˈpruːv|提高；改善||Reading aloud improves your spoken English.=大声朗读能提高你的英语口语。
invite|ɪnˈvaɪt|ɪnˈvaɪt|邀请||She invited me to her birthday party.=她邀请我参加她的生日聚会。
learn|lɜːn|lɜːrn|学习||It is never too late to learn.=活到老，学到老。
listen|ˈlɪsn|ˈlɪsn|听||Listen to the teacher carefully.=认真听老师讲。
practise|ˈpræktɪs|ˈpræktɪs|练习|美式拼写为 practice|She practises the piano every day.=她每天练习弹钢琴。
prepare|prɪˈpeə|prɪˈper|准备||We are preparing for the sports meeting.=我们正在为运动会做准备。
protect|prəˈtekt|prəˈtekt|保护||We should protect wild animals.=我们应该保护野生动物。
remember|rɪˈmembə|rɪˈmembər|记得||Remember to turn off the lights.=记得关灯。
share|ʃeə|ʃer|分享||He shares his snacks with his friends.=他和朋友们分享零食。
travel|ˈtrævl|ˈtrævl|旅行||They travelled to Xi'an by train.=他们坐火车去西安旅行。
visit|ˈvɪzɪt|ˈvɪzɪt|参观；拜访||We visit our grandparents every month.=我们每个月都去看望祖父母。

# 形容词
beautiful|ˈbjuːtɪfl|ˈbjuːtɪfl|美丽的||What a beautiful park!=多么美丽的公园啊！
brave|breɪv|breɪv|勇敢的||The brave boy saved the little cat.=勇敢的男孩救了小猫。
bright|braɪt|braɪt|明亮的|聪明的|The moon is bright tonight.=今晚的月亮很亮。
busy|ˈbɪzi|ˈbɪzi|忙碌的||Bees are always busy in spring.=蜜蜂在春天总是很忙。
careful|ˈkeəfl|ˈkerfl|小心的||Be careful when you cross the road.=过马路时要小心。
cheap|tʃiːp|tʃiːp|便宜的||These oranges are fresh and cheap.=这些橙子又新鲜又便宜。
clever|ˈklevə|ˈklevər|聪明的||The clever monkey opened the box.=聪明的猴子打开了盒子。
comfortable|ˈkʌmftəbl|ˈkʌmftəbl|舒适的||This chair is very comfortable.=这把椅子很舒适。
dangerous|ˈdeɪndʒərəs|ˈdeɪndʒərəs|危险的||It is dangerous to swim in the river.=在这条河里游泳很危险。
delicious|dɪˈlɪʃəs|dɪˈlɪʃəs|美味的||The dumplings are delicious.=饺子真好吃。
different|ˈdɪfrənt|ˈdɪfrənt|不同的||The twins have different hobbies.=这对双胞胎爱好不同。
difficult|ˈdɪfɪkəlt|ˈdɪfɪkəlt|困难的||This question is not difficult.=这道题不难。
excited|ɪkˈsaɪtɪd|ɪkˈsaɪtɪd|兴奋的||The children were excited about the trip.=孩子们对这次旅行感到兴奋。
famous|ˈfeɪməs|ˈfeɪməs|著名的||Li Bai is a famous poet.=李白是一位著名的诗人。
fresh|freʃ|freʃ|新鲜的||Open the window and get some fresh air.=打开窗户，呼吸新鲜空气。
friendly|ˈfrendli|ˈfrendli|友好的||People in the village are friendly.=村里的人很友好。
healthy|ˈhelθi|ˈhelθi|健康的||Milk and fruit are healthy food.=牛奶和水果是健康的食物。
heavy|ˈhevi|ˈhevi|重的||My schoolbag is too heavy.=我的书包太重了。
honest|ˈɒnɪst|ˈɑːnɪst|诚实的||She is an honest girl.=她是个诚实的女孩。
important|ɪmˈpɔːtnt|ɪmˈpɔːrtnt|重要的||It is important to drink enough water.=喝足够的水很重要。
interesting|ˈɪntrəstɪŋ|ˈɪntrəstɪŋ|有趣的||The story is short but interesting.=这个故事虽短却很有趣。
kind|kaɪnd|kaɪnd|善良的|n. 种类|It is kind of you to help me.=你能帮我，真是太好了。
modern|ˈmɒdn|ˈmɑːdərn|现代的||Shanghai is a modern city.=上海是一座现代化城市。
polite|pəˈlaɪt|pəˈlaɪt|有礼貌的||A polite boy says "please" and "thank you".=有礼貌的男孩会说“请”和“谢谢”。
popular|ˈpɒpjələ|ˈpɑːpjələr|受欢迎的||Table tennis is popular in China.=乒乓球在中国很受欢迎。
quiet|ˈkwaɪət|ˈkwaɪət|安静的||The street is quiet at night.=夜晚街道很安静。
ready|ˈredi|ˈredi|准备好的||Are you ready to start?=你准备好开始了吗？
strong|strɒŋ|strɔːŋ|强壮的||Ants are small but strong.=蚂蚁虽小，力气却很大。
useful|ˈjuːsfl|ˈjuːsfl|有用的||A map is useful when you travel.=旅行时地图很有用。
young|jʌŋ|jʌŋ|年轻的||The young man gave his seat to an old woman.=年轻人把座位让给了一位老奶奶。

# 副词
again|əˈɡen|əˈɡen|再一次||Please say it again.=请再说一遍。
always|ˈɔːlweɪz|ˈɔːlweɪz|总是||She is always on time.=她总是很准时。
carefully|ˈkeəfəli|ˈkerfəli|仔细地||Read the question carefully.=仔细读题。
early|ˈɜːli|ˈɜːrli|早|adj. 早的|The early bird catches the worm.=早起的鸟儿有虫吃。
easily|ˈiːzəli|ˈiːzəli|容易地||He solved the problem easily.=他轻松地解决了问题。
especially|ɪˈspeʃəli|ɪˈspeʃəli|尤其；特别||I like fruit, especially peaches.=我喜欢水果，尤其是桃子。
finally|ˈfaɪnəli|ˈfaɪnəli|最后；终于||We finally reached the top.=我们终于到达了山顶。
never|ˈnevə|ˈnevər|从不||Never give up.=永不放弃。
often|ˈɒfn|ˈɔːfn|经常||I often play basketball after school.=我放学后常打篮球。
outside|ˌaʊtˈsaɪd|ˌaʊtˈsaɪd|在外面||The children are playing outside.=孩子们在外面玩。
quickly|ˈkwɪkli|ˈkwɪkli|快速地||Time goes by quickly.=时间过得真快。
really|ˈriːəli|ˈriːəli|真正地；确实||Do you really want to know?=你真的想知道吗？
sometimes|ˈsʌmtaɪmz|ˈsʌmtaɪmz|有时||Sometimes I walk to school.=有时我步行上学。
together|təˈɡeðə|təˈɡeðər|一起||Let's sing together.=我们一起唱吧。
usually|ˈjuːʒuəli|ˈjuːʒuəli|通常||I usually get up at half past six.=我通常六点半起床。

# 代词
everyone|ˈevriwʌn|ˈevriwʌn|每个人||Everyone in the class likes reading.=班里每个人都喜欢阅读。
herself|hɜːˈself|hɜːrˈself|她自己||She made the card by herself.=卡片是她自己做的。
mine|maɪn|maɪn|我的（东西）|n. 矿|The red bike is mine.=红色的自行车是我的。
nothing|ˈnʌθɪŋ|ˈnʌθɪŋ|没有什么||Nothing is impossible.=没有什么是不可能的。
somebody|ˈsʌmbədi|ˈsʌmbədi|某人||Somebody is knocking at the door.=有人在敲门。
something|ˈsʌmθɪŋ|ˈsʌmθɪŋ|某事；某物||I have something to tell you.=我有事要告诉你。
those|ðəʊz|ðoʊz|那些||Those shoes look new.=那些鞋看起来是新的。
whose|huːz|huːz|谁的||Whose pencil is this?=这是谁的铅笔？
yourself|jɔːˈself|jʊrˈself|你自己||Help yourself to some fish.=请随便吃点鱼。

# 介词
across|əˈkrɒs|əˈkrɔːs|穿过；横过||Walk across the street at the green light.=绿灯时过马路。
against|əˈɡenst|əˈɡenst|反对；靠着||Our class will play against Class Two.=我们班将和二班比赛。
among|əˈmʌŋ|əˈmʌŋ|在……之中（三者以上）||There is a bird among the leaves.=树叶间有一只鸟。
behind|bɪˈhaɪnd|bɪˈhaɪnd|在……后面||The cat is hiding behind the door.=猫躲在门后面。
below|bɪˈləʊ|bɪˈloʊ|在……下面||The temperature is below zero.=气温在零度以下。
between|bɪˈtwiːn|bɪˈtwiːn|在（两者）之间||The bank is between the school and the park.=银行在学校和公园之间。
during|ˈdjʊərɪŋ|ˈdʊrɪŋ|在……期间||I read five books during the holiday.=假期里我读了五本书。
through|θruː|θruː|穿过；通过||The train is going through a tunnel.=火车正在穿过隧道。
towards|təˈwɔːdz|tɔːrdz|朝；向||The dog ran towards me.=小狗朝我跑来。
without|wɪˈðaʊt|wɪˈðaʊt|没有||Fish cannot live without water.=鱼离不开水。

# 连词
although|ɔːlˈðəʊ|ɔːlˈðoʊ|虽然；尽管||Although it was raining, we went out.=虽然下着雨，我们还是出去了。
because|bɪˈkɒz|bɪˈkɔːz|因为||I like winter because I can make a snowman.=我喜欢冬天，因为可以堆雪人。
if|ɪf|ɪf|如果|是否|If it is fine tomorrow, we will have a picnic.=如果明天天晴，我们就去野餐。
unless|ənˈles|ənˈles|除非||You will be late unless you hurry.=除非你赶快，否则会迟到。
until|ənˈtɪl|ənˈtɪl|直到||Wait here until I come back.=在这里等我回来。
when|wen|wen|当……时候|adv. 什么时候|The phone rang when I was cooking.=我做饭时电话响了。
while|waɪl|waɪl|当……的时候；然而||My mother sang while she was working.=妈妈一边干活一边唱歌。

# 数词
eight|eɪt|eɪt|八||A spider has eight legs.=蜘蛛有八条腿。
eleven|ɪˈlevn|ɪˈlevn|十一||There are eleven players in a football team.=一支足球队有十一名球员。
fifth|fɪfθ|fɪfθ|第五||My classroom is on the fifth floor.=我的教室在五楼。
first|fɜːst|fɜːrst|第一||January is the first month of the year.=一月是一年的第一个月。
forty|ˈfɔːti|ˈfɔːrti|四十|注意拼写里没有 u|There are forty students in our class.=我们班有四十名学生。
hundred|ˈhʌndrəd|ˈhʌndrəd|百||The tree is three hundred years old.=这棵树有三百岁了。
second|ˈsekənd|ˈsekənd|第二|n. 秒|This is my second visit to Beijing.=这是我第二次去北京。
third|θɜːd|θɜːrd|第三||She won the third prize.=她得了三等奖。
thousand|ˈθaʊznd|ˈθaʊznd|千||The journey of a thousand miles begins with a single step.=千里之行，始于足下。
twelfth|twelfθ|twelfθ|第十二||December is the twelfth month of the year.=十二月是一年的第十二个月。
`
