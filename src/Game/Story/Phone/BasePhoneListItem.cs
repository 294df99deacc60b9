namespace Lumora.Story;

/// <summary>A row of the contact list. It comes from the <see cref="MessengerPool"/>, and its adapter carries it through the list.</summary>
public abstract class BasePhoneListItem : Element, IRecyclableListElementAdapter, Velmoran.ObjectPool.IReleasable
{
    [Stored] private Vector2 _size;

    public Person Person { get; private set; }
    public RecyclableListElementAdapter? Adapter { get; private set; }
    public override Vector2 Size => _size;

    public void SetPerson(Person person)
    {
        Person = person;
        SetupView();
        if (Adapter == null)
        {
            Adapter = Recycler.Get<RecyclableListElementAdapter>()!;
            Object.SetParent(Adapter.Object, keepWorld: false);
            LocalPosition = Vector3.Zero;
        }
        Adapter.Setup(this);
    }

    public void ReleaseSelf()
    {
        Adapter = null;
        MessengerPool.Release(this);
    }

    public virtual void OnReleased() { }

    protected virtual void SetupView() { }
}
