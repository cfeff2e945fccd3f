import type { IncomingMessage, ServerResponse } from 'node:http'

export async function handle(...[]: [IncomingMessage, ServerResponse]): Promise<boolean> {
  return false
}
