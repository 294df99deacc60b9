namespace Lumora.Story;

/// <summary>Rows of the phone: contacts, episodes and what belongs to them.</summary>
public sealed class MessengerPool : Pool<MessengerPool, MessengerPoolItem, MessengerPoolComponent, string>
{
    /// <summary>One that stands on its parent's origin.</summary>
    public static T GetInto<T>(string key, Transform parent) where T : Component
    {
        var item = Get<T>(key)!;
        item.Object.SetParent(parent.Object, keepWorld: false);
        return item.SetLocalPosition(Vector3.Zero).SetLocalScale(Vector3.One).SetLayer(parent.Object.Layer, recursive: true);
    }
}

public sealed class MessengerPoolItem : PoolItem<string>;
public sealed class MessengerPoolComponent : PoolableComponent<string>;
