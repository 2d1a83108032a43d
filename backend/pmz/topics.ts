/** Topics of articles about parenting. */
export const parentingTopics = [
  { classifyId: '11', classifyName: '习惯养成' },
  { classifyId: '12', classifyName: '情绪沟通' },
  { classifyId: '13', classifyName: '学习陪伴' },
  { classifyId: '14', classifyName: '饮食睡眠' },
]
