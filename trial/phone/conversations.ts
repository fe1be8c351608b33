/** Whether a chat stands above the others, and whether it is muted. */
type Kept = {top: number; disturb: number}

const chats = new Map<string, Kept>()

/** What the phone keeps of the chat with a group or a person. */
export const keptOf = (id: unknown): Kept => chats.get(String(id)) ?? {top: 0, disturb: 0}

export const keep = (id: string, change: Partial<Kept>): void => void chats.set(id, {...keptOf(id), ...change})
