/*
 * Words the pages for creating, editing, renovating and switching halls.
 */
import type { Texts } from '.'

/**
 * The suffix 1 doesn't mark one kind of hall: `switch1` is for ancestral halls and `switch` for
 * memorial halls, but `title` is for ancestral halls and `title1` for memorial halls. Check the
 * Chinese text, as the English is sometimes the same.
 */
export default {
  renovateAncestral: ['装修祠堂', '裝修祠堂', 'Renovate'],
  customizeMemorial: ['装修怀恩堂', '裝修懷恩堂', 'Renovate'],
  switch1: ['切换祠堂', '切換祠堂', 'Switch Hall'],
  switch: ['切换怀恩堂', '切換懷恩堂', 'Switch Hall'],
  view: ['查看亲友', '查看親友', 'View Relatives'],
  title: ['建祠堂好处', '建祠堂好處', 'Hall'],
  title1: ['建怀恩堂好处', '建懷恩堂好處', 'Hall Benefits'],
  benefits: ['建祠堂好处', '建祠堂好處', 'Hall Benefits'],
  create: ['创建祠堂', '創建祠堂', 'Build an Ancestral Hall'],
  chuanjian: ['创建家族祠堂', '創建家族祠堂', 'Create Ancestral Hall'],
  editAncestralHall: ['修改家族祠堂', '修改家族祠堂', 'Edit Ancestral Hall'],
  xinxi: ['家族祠堂信息', '家族祠堂信息', 'Ancestral Hall Information'],
  mingcheng: ['家族祠堂名称', '家族祠堂名稱', 'Ancestral Hall Name'],
  shi: ['氏祠堂', '氏祠堂', 'Clan Hall'],
  dizhi: ['家族祠堂地址', '家族祠堂地址', 'Ancestral Hall Address'],
  jianjie: ['家族祠堂简介', '家族祠堂簡介', 'Ancestral Hall Description'],
  wancheng: ['完成', '完成', 'Complete'],
} satisfies Texts
