/* Stand-ins for the web pages of others that the app opens and that have no host in development. */

const style = `
  body { margin: 0; font: 16px/1.6 system-ui, sans-serif; color: #222; background: #f6f7f9 }
  main { max-width: 560px; margin: 0 auto; padding: 20px 16px 120px }
  h1 { margin: 8px 0 4px; font-size: 22px } p { margin: 0 0 12px; color: #777 }
  button { display: block; width: 100%; margin: 10px 0; padding: 14px; border: 1px solid #dfe3e8; border-radius: 12px;
    background: #fff; font: inherit; text-align: left }
  .say { width: fit-content; max-width: 76%; margin: 12px 0; padding: 10px 14px; border-radius: 4px 16px 16px; background: #fff }
  .say.me { margin-left: auto; border-radius: 16px 4px 16px 16px; background: #cfeeff }
  form { position: fixed; inset: auto 0 0; display: flex; gap: 8px; padding: 10px 12px; background: #fff }
  input { flex: 1; min-width: 0; padding: 10px 14px; border: 1px solid #dfe3e8; border-radius: 22px; font: inherit }
  form button { width: auto; margin: 0; border: 0; border-radius: 22px; background: #2b8cff; color: #fff }`

/**
 * Each of the four signs becomes a numeric character reference, so `<` (code 60) turns into
 * `&#60;`. `page` puts its strings into the markup unchanged, so text from a request has to pass
 * through here first.
 */
const escape = (text: string) => text.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)

/**
 * `title`, `body` and `script` go in as they are, which lets callers pass markup. The script
 * stands after `main`, so the elements that it looks up already exist when it runs.
 */
const page = (title: string, body: string, script = '') =>
  `<!doctype html><html lang="zh"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
  <title>${title}</title><style>${style}</style><main><h1>${title}</h1>${body}</main><script>${script}</script>`

/**
 * The script reaches the list as `talk`, the global that browsers make from the element's id, so
 * the two names must stay equal. `preventDefault` keeps the form from reloading the page and
 * losing the talk.
 */
const chat = () =>
  page(
    '在线客服',
    `<p>工作时间 09:00–21:00</p><div id="talk"><div class="say">您好，我是客服小宠，请问有什么可以帮您？</div></div>
    <form><input placeholder="请输入您的问题" aria-label="您的问题"><button>发送</button></form>`,
    `const say = (text, me) => talk.append(Object.assign(document.createElement('div'), { className: me ? 'say me' : 'say', textContent: text }))
    document.forms[0].onsubmit = event => {
      event.preventDefault()
      const field = event.target[0]
      if (!field.value.trim()) return
      say(field.value, true)
      field.value = ''
      setTimeout(() => say('收到，正在为您查询，请稍等片刻～'), 700)
    }`,
  )

const account = () =>
  page(
    '关注Tavro宠物公众号',
    `<img src="/sandbox-picture/story/关注我们-love-cat.png" alt="" style="width: 100%; border-radius: 16px">
    <p style="margin-top: 16px">每周一篇养宠知识，门店活动和新人礼包也会第一时间告诉您。</p>
    <p>在微信中搜索“Tavro宠物”，或保存下面的二维码扫一扫。</p>
    <img src="/sandbox-picture/code/account.png" alt="公众号二维码" style="display: block; width: 180px; margin: 24px auto">`,
  )

type Question = [question: string, ...choices: string[]]

/**
 * `JSON.stringify` writes the questions and the result as literals into the browser's script. Past
 * the last question, `questions[step]` is undefined and the fallback has a text but no choices, so
 * the result appears without buttons: with three questions, `next(3)` ends the quiz. The choices
 * only lead on; none of them changes the result.
 */
const quiz = (title: string, questions: Question[], result: string) =>
  page(
    title,
    '<div id="box"></div>',
    `const questions = ${JSON.stringify(questions)}
    const next = step => {
      const [question, ...choices] = questions[step] ?? [${JSON.stringify(result)}]
      box.replaceChildren(Object.assign(document.createElement('p'), { textContent: question }))
      for (const choice of choices)
        box.append(Object.assign(document.createElement('button'), { textContent: choice, onclick: () => next(step + 1) }))
    }
    next(0)`,
  )

const breedQuestions: Question[] = [
  ['你每天能陪它多久？', '不到 1 小时', '1 到 3 小时', '大部分时间都在家'],
  ['你家有多大？', '一居室', '两居室', '带院子'],
  ['你能接受掉毛吗？', '完全可以', '一点点', '最好不掉'],
]

/**
 * The checks look for a part of the address anywhere in it, and the first that matches decides. An
 * address that matches none gets a page that shows it as text.
 */
export function webPage(address: string) {
  if (address.includes('im_client')) return chat()
  if (address.includes('official-account')) return account()
  if (address.includes('pagesConsultation')) {
    const questions: Question[] = [
      ['它最近哪里不舒服？', '呕吐', '拉稀', '皮肤瘙痒', '精神不好'],
      ['持续多久了？', '今天才开始', '两三天', '一周以上'],
    ]
    return quiz('疾病自查', questions, '暂时没有紧急情况，建议观察饮食和精神，必要时预约医生。')
  }
  if (address.includes('pagesSuitableBreed')) {
    const results: Record<string, string> = { CAT: '英国短毛猫', DOG: '柯基' }
    // The first `CAT` or `DOG` in capitals picks the breed, so an address with `DOG` gives 柯基.
    // Without either, the key is empty, the table has no entry for it and 布偶猫 is used.
    const breed = results[/CAT|DOG/.exec(address)?.[0] ?? ''] ?? '布偶猫'
    return quiz('品种测试', breedQuestions, `测试完成，最适合你的是：${breed}`)
  }
  if (address.includes('/nps/')) {
    const questions: Question[] = [
      ['您对这次就诊满意吗？', '非常满意', '满意', '一般', '不满意'],
      ['您愿意把我们推荐给朋友吗？', '愿意', '看情况', '不愿意'],
    ]
    return quiz('客户满意度调查', questions, '感谢您的反馈！')
  }
  return page('网页', `<p>这里会打开外部网页：</p><p>${escape(address)}</p>`)
}
