/*
 * Answers the two vote routes from one table with a record for each vote code. Both go through
 * `find`, which makes the record at the first request, so reading and voting work in either order.
 * A vote that is cast raises the numbers of the next read by one.
 */
import { subject, table } from '../core'
import { hash } from '../data/places'

interface Vote {
  code: string
  /** the votes cast in the sandbox */
  voters: { userId: string; option: string }[]
}

const votes = table<Vote>('votes')

function find(code: string) {
  const known = votes.find(vote => vote.code === code)
  if (known) return known
  const vote = { code, voters: [] }
  votes.push(vote)
  return vote
}

/** Votes cast in the sandbox, on top of a fixed number for each option. */
const countOf = ({ code, voters }: Vote, option: string) =>
  120 + (hash(`${code} ${option}`) % 900) + voters.filter(voter => voter.option === option).length

const options = ['1', '2']

export default subject({
  'POST /scrm-mini-api/vote/getVoteByCode': ({ user, text }) => {
    const vote = find(text('voteCode'))
    const detail = options.map(option => [option, { num: countOf(vote, option), detailCode: `${vote.code}-${option}` }])
    return {
      voteNum: options.reduce((sum, option) => sum + countOf(vote, option), 0),
      status: vote.voters.some(({ userId }) => userId === user?.userId),
      detail: Object.fromEntries(detail),
    }
  },

  'POST /scrm-mini-api/vote/usersToVote': ({ me, text, refuse }) => {
    const vote = find(text('voteCode'))
    // The detail code must have the form that `getVoteByCode` gives out: for vote `A`, `A-2` finds
    // option `2`, and a code of another vote finds nothing.
    const option = options.find(own => text('detailCode') === `${vote.code}-${own}`)
    if (!option) return refuse('没有这个选项')
    // A user has one vote for each code, whichever option it went to.
    if (vote.voters.some(({ userId }) => userId === me.userId)) return refuse('您已经投过票了')
    vote.voters.push({ userId: me.userId, option })
    return null
  },
})
