/** In which points the packages differ that carry these screens. Each package's file names its own row. */
export type GroupPackage = {
  /** a swipe from the left edge goes back in a group's settings */
  swipesBack: boolean
  /** the settings name the group's company */
  namesCompany: boolean
  /** members with a hidden or missing name are looked up; otherwise those without one are left out */
  looksNamesUp: boolean
  /** what the staff search says when it finds nobody */
  nobodyFound: string
  /** the back key leaves a search for words as it is, until the user cancels it */
  keepsSearch: boolean
  /** toasts are lighter, and smaller */
  lightToasts: boolean
}

export const packages = {
  main: {
    swipesBack: false,
    namesCompany: true,
    looksNamesUp: true,
    nobodyFound: '暂无数据',
    keepsSearch: false,
    lightToasts: false,
  },
  group: {
    swipesBack: true,
    namesCompany: false,
    looksNamesUp: false,
    nobodyFound: '暂无搜索数据',
    keepsSearch: true,
    lightToasts: true,
  },
} satisfies Record<string, GroupPackage>
