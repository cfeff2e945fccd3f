import type { CSSProperties } from 'vue'

/* Pages that operators compose of widgets, as the gateway sends them. Numbers may come as texts. */

/** Where a tap leads. */
export interface WidgetLink {
  /**
   * "name" a page by name, "mp" a route, "web" a web address, "image" a picture, "mpo" another mini program, "video"
   */
  type?: string
  url?: string
  query?: Record<string, string | number> | null
  /** of the other mini program */
  appId?: string
}

/** Another topic that is drawn within this one. */
export interface ModuleRef {
  id?: number
}

export interface WidgetConfig {
  /** type of the widget: the name of its file in `widgets/` */
  compName: string
  uuid?: string
  /** "show", "hide", "timedDisplay", "timedhiding" or "timedShowHide"; otherwise `hidden` holds */
  display?: string
  /** from when it shows, in ms */
  timedDisplay?: number | string
  /** from when it hides, in ms */
  timedhiding?: number | string
  hidden?: boolean
  newUserOnly?: boolean
  /** lengths are rpx */
  styles?: CSSProperties
  attributes?: Record<string, unknown>
  children?: WidgetConfig[]
  /** the record that its expressions read; set by the widgets that draw data */
  confData?: unknown
}

export interface Topic {
  title?: string
  /** the navigation bar lies over the content */
  isCoverNavigation?: boolean
  styles?: CSSProperties
  share?: { title?: string; image?: string; allowShare?: boolean }
  attributes?: {
    navigationBarBackgroundColor?: string
    navigationBarBackgroundImage?: string
    /** colour of the bar's text */
    navigationBarTextStyle?: string
  }
  children?: WidgetConfig[]
}

/**
 * What the dispatcher offers to a widget. A widget gets what it declares of this:
 *
 *     const { styles = {}, attributes = {} } = defineProps<{ styles?: CSSProperties; attributes?: { text?: string } }>()
 */
export interface WidgetProps {
  config: WidgetConfig
  /** ready for `:style` */
  styles: CSSProperties
  attributes?: object
  children?: WidgetConfig[]
  uuid?: string
  configData?: unknown
  /** the topic scrolls in a box of its own */
  innerScroll: boolean
}
