using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// A list of elements along one axis that follows the finger. The elements come from the recycler and go back to it. One of them may float: it
/// scrolls like the others, but stops at the edge when its own place leaves the view.
/// </summary>
public abstract partial class ListView : Element, IHoldable, ICancelable, IScrollable, IChildControlDetectable
{
    public enum AnchorPosition { StartListArea = 0, Center = 1, EndListArea = 2 }

    /// <summary>The space between two neighbours, in units.</summary>
    [Stored] protected float Space;
    /// <summary>Holds the elements and is moved to scroll.</summary>
    public Transform Container = null!;

    public ObservableList<ListElement> Items { get; } = [];
    public int Count => Items.Count;
    public ListElement? FirstElement => Items.Count > 0 ? Items[0] : null;
    public virtual ListElement? LastElement => Items.Count > 0 ? Items[^1] : null;

    /// <summary>The element that stays in view when its own place is scrolled out of it. Null when there is none.</summary>
    protected ListElement? FloatingElement { get; private set; }
    /// <summary>The way from the floating element's own place among the others to the origin of the container, in the container's units.</summary>
    protected Vector3 FloatingElementPositionOffset { get; set; }
    /// <summary>The smallest z that any element ever reached, seen from the container.</summary>
    protected float MinZ { get; private set; } = int.MaxValue;

    /// <summary>The place in the world where the floating element would stand if it did not float.</summary>
    public Vector3 FloatingElementPositionInContainer => Container.ToWorld(-FloatingElementPositionOffset);
    /// <summary>How far the floating element stands before the container, so that it is nearer than all others.</summary>
    public virtual float FloatingElementOffsetByZ => MinZ - 0.1f;

    // The list's own box, because what moves or grows around the list does not change the places in it.
    public override Bounds Bounds => new(BoxCollider!.Bounds.Center, new(BoxCollider.Size, 0));
    public override float MaxX => Bounds.Extents.X;
    public override float MinX => -Bounds.Extents.X;
    public override float MaxY => Bounds.Extents.Y;
    public override float MinY => -Bounds.Extents.Y;

    /// <summary>Takes over the elements that already lie in the container.</summary>
    public void Initialize()
    {
        Items.Clear();
        foreach (var child in Container.Object.Children.ToArray())
            Add(child.Get<ListElement>());
    }

    public void Add<T>(bool isFloating = false) where T : ListElement
    {
        var element = Recycler.Get<T>();
        if (isFloating && FloatingElement == null)
            AddFloating(element);
        else
            Add(element);
    }

    public void Add<T, TData>(TData data, bool isFloating = false) where T : ListElement<TData>
    {
        if (Take<T, TData>(data, isFloating, out var asFloating) is not { } element)
            return;
        if (asFloating)
            AddFloating(element);
        else
            Add(element);
    }

    public void Insert<T>(int index, bool isFloating = false) where T : ListElement
    {
        var element = Recycler.Get<T>();
        if (isFloating)
            InsertFloating(index, element);
        else
            Insert(index, element);
    }

    public void Insert<T, TData>(int index, TData data, bool isFloating = false) where T : ListElement<TData>
    {
        if (Take<T, TData>(data, isFloating, out var asFloating) is not { } element)
            return;
        if (asFloating)
            InsertFloating(index, element);
        else
            Insert(index, element);
    }

    public virtual void Add(ListElement? element)
    {
        if (element == null)
            return;
        Attach(element, LastElement);
        Items.Add(element);
    }

    /// <summary>Adds an element that floats. One that floated before takes its place among the others.</summary>
    public virtual void AddFloating(ListElement? element)
    {
        if (element == null)
            return;
        Add(element);
        if (FloatingElement != null)
            FloatingElement.LocalPosition = -FloatingElementPositionOffset;
        Float(element);
    }

    /// <summary>Inserts an element and moves those behind it. <see cref="ObservableList{T}.Changed"/> is not raised.</summary>
    public virtual void Insert(int index, ListElement? element)
    {
        if ((uint)index > (uint)Count)
        {
            if (element != null)
                Release(element);
            throw new IndexOutOfRangeException($"{Name} has {Count} elements; none can be inserted at {index}");
        }
        if (element == null)
            return;
        Attach(element, index > 0 ? Items[index - 1] : null);
        Shift(index, LengthOf(element) + Space);
        Items.Insert(index, element);
    }

    /// <summary>Inserts an element that floats. If another one floats already, the new one is like the others.</summary>
    public virtual void InsertFloating(int index, ListElement? element)
    {
        Insert(index, element);
        if (element != null && FloatingElement == null)
            Float(element);
    }

    public virtual void Remove(int index)
    {
        if ((uint)index >= (uint)Count)
            return;
        var element = Items[index];
        if (element == FloatingElement)
            FloatingElement = null;
        // Comes before the element is released, which changes its size, and before anybody hears of the removal.
        Shift(index + 1, -LengthOf(element) - Space);
        Release(element);
        Items.RemoveAt(index);
    }

    public virtual void Clear()
    {
        foreach (var element in Items)
            Release(element);
        FloatingElement = null;
        ResetContainer();
        ForgetMovement();
        Items.Clear();
    }

    /// <summary>Scrolls to an element at once, as far as the list goes.</summary>
    public virtual void Show(int index, AnchorPosition anchorPosition)
    {
        if ((uint)index >= (uint)Count)
            return;
        Container.LocalPosition = ContainerPositionFor(index, anchorPosition);
        ForgetMovement();
    }

    protected override void OnWake() => ResetContainer();

    /// <summary>Gives an element back to the recycler. Overridden by lists whose elements come from somewhere else.</summary>
    protected virtual void Release(ListElement element) => Recycler.Release(element);

    /// <summary>Returns where the container stands when the item is at the anchor, or as near to it as the list goes.</summary>
    protected Vector3 ContainerPositionFor(int index, AnchorPosition anchorPosition)
    {
        var item = Items[index];
        var room = HalfLength - LengthOf(item) / 2;
        var place = anchorPosition switch
        {
            AnchorPosition.StartListArea => StartIndent - room,
            AnchorPosition.Center => (StartIndent - EndIndent) / 2,
            AnchorPosition.EndListArea => room - EndIndent,
            _ => throw new ArgumentOutOfRangeException(nameof(anchorPosition), anchorPosition, null),
        };
        return PositionHandle(At(Container.LocalPosition, place - PlaceOf(item)));
    }

    private T? Take<T, TData>(TData data, bool isFloating, out bool asFloating) where T : ListElement<TData>
    {
        var element = Recycler.Get<T>();
        asFloating = isFloating && FloatingElement == null;
        if (element == null)
            return null;
        element.ListView = this;
        element.SetData(data, asFloating);
        return element;
    }

    /// <summary>Puts an element into the container behind the previous one, or at the start.</summary>
    private void Attach(ListElement element, ListElement? previous)
    {
        // Measured before the move: in a screen that is closed, or still growing, the element would have no size.
        var bounds = element.RecalculateBounds();
        var middle = bounds.Center - element.Position;
        MinZ = MathF.Min(MinZ, middle.Z - bounds.Extents.Z);

        element.Object.SetParent(Container.Object, keepWorld: false);
        // The element may have lain in a list of another screen.
        if (element.Object.Layer != Container.Object.Layer)
            element.Object.SetLayer(Container.Object.Layer, true);
        element.Rotation = Vector3.Zero;
        element.ListView = this;

        var start = previous == null ? StartIndent - HalfLength : EndOf(previous) + Space;
        element.LocalPosition = At(Vector3.Zero, start + LengthOf(element) / 2);
        element.KeepBounds(new(element.Position + middle, bounds.Size));
    }

    private void Shift(int from, float way)
    {
        var step = At(Vector3.Zero, way);
        for (var i = from; i < Items.Count; i++)
        {
            Items[i].LocalPosition += step;
            if (Items[i] == FloatingElement)
                FloatingElementPositionOffset -= step;
        }
    }

    private void Float(ListElement element)
    {
        FloatingElement = element;
        FloatingElementPositionOffset = -element.LocalPosition;
    }

    private void ResetContainer()
    {
        Container.LocalPosition = new(0, 0, Container.LocalPosition.Z);
        Container.LocalScale = Vector3.One;
    }
}
