namespace Lumora.Story;

/// <summary>Chats and their answers.</summary>
public sealed class ChatPool : Pool<ChatPool, ChatPoolItem, ChatPoolComponent, string>;

public sealed class ChatPoolItem : PoolItem<string>;
public sealed class ChatPoolComponent : PoolableComponent<string>;
