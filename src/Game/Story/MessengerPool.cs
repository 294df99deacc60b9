namespace Lumora.Story;

/// <summary>Rows of the phone: contacts, episodes and what belongs to them.</summary>
public sealed class MessengerPool : Pool<MessengerPool, MessengerPoolItem, MessengerPoolComponent, string>;

public sealed class MessengerPoolItem : PoolItem<string>;
public sealed class MessengerPoolComponent : PoolableComponent<string>;
