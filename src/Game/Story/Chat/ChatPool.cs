namespace Lumora.Story;

/// <summary>The pool of the objects that play a chat's script and of the buttons for the player's answers.</summary>
public sealed class ChatPool : Pool<ChatPool, ChatPoolItem, ChatPoolComponent, string>;

public sealed class ChatPoolItem : PoolItem<string>;
public sealed class ChatPoolComponent : PoolableComponent<string>;
