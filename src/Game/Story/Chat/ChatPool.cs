namespace Lumora.Story;

/// <summary>The pool of chat runners and of the buttons for answers.</summary>
public sealed class ChatPool : Pool<ChatPool, ChatPoolItem, ChatPoolComponent, string>;

public sealed class ChatPoolItem : PoolItem<string>;
public sealed class ChatPoolComponent : PoolableComponent<string>;
