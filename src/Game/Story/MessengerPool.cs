namespace Lumora.Story;

/// <summary>The pool of the views on the phone's page: the rows of contacts, the cards of their episodes, and the parts of these cards.</summary>
public sealed class MessengerPool : Pool<MessengerPool, MessengerPoolItem, MessengerPoolComponent, string>
{
    /// <summary>Gets an item and places it on its parent's origin.</summary>
    public static T GetInto<T>(string key, Transform parent) where T : Component
    {
        var item = Get<T>(key)!;
        item.Object.SetParent(parent.Object, keepWorld: false);
        return item.SetLocalPosition(Vector3.Zero).SetLocalScale(Vector3.One).SetLayer(parent.Object.Layer, recursive: true);
    }
}

public sealed class MessengerPoolItem : PoolItem<string>;
public sealed class MessengerPoolComponent : PoolableComponent<string>;
