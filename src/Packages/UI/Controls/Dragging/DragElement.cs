using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>An element that is picked up and carried by the finger. It tells the containers below it when it comes, stays and leaves.</summary>
public abstract class DragElement : Element, IHoldable, ICancelable
{
    private static readonly BoxCollider2D[] Below = new BoxCollider2D[32];

    public event Action? Down;

    /// <summary>How far sideways the finger or the element must be from its first place to count as moved, in units of the world.</summary>
    public float HorizontalDragDetectionOffset;
    /// <summary>How far up or down the finger or the element must be from its first place to count as moved, in units of the world.</summary>
    public float VerticalDragDetectionOffset;

    private IDragItemHoverable? _container;

    public bool IsPressed { get; protected set; }
    /// <summary>Where the finger is in the world.</summary>
    public Vector2 TouchPosition { get; protected set; }
    public Vector3 TouchPositionOnDown { get; protected set; }
    public Vector2 PositionOnDown { get; protected set; }

    /// <summary>Whether the element has moved sideways since the press began, even if it has come back.</summary>
    public bool IsHorizontalMoved { get; private set; }
    public bool IsVerticalMoved { get; private set; }
    /// <summary>Whether the finger has moved sideways since the press began, even if it has come back.</summary>
    public bool IsHorizontalTouchDragged { get; private set; }
    public bool IsVerticalTouchDragged { get; private set; }

    /// <summary>Whether the element follows the finger.</summary>
    public virtual bool IsSelected => true;

    public virtual void OnDown(InputPoint point)
    {
        IsPressed = true;
        TouchPositionOnDown = Camera!.ScreenToWorld(new(point.Position, 0));
        TouchPosition = new(TouchPositionOnDown.X, TouchPositionOnDown.Y);
        PositionOnDown = Position2D;
        IsHorizontalMoved = IsVerticalMoved = IsHorizontalTouchDragged = IsVerticalTouchDragged = false;
        Down.Raise();
    }

    public virtual void OnHold(InputPoint point)
    {
        IsPressed = true;
        TouchPosition = this.PlaceOf(point);
        if (!IsSelected)
            return;
        Position = Move(TouchPosition);
        DetectDrag();

        var container = FindContainer();
        if (container != _container)
        {
            Leave();
            _container = container;
            container?.OnHoverEnter();
        }
        _container?.OnHoverOver();
    }

    public virtual void OnRelease(InputPoint point)
    {
        IsPressed = false;
        OnDroppedOver(_container.IsAlive() ? _container : null);
        Leave();
    }

    /// <summary>Ends the press without a drop: the release that follows finds no container.</summary>
    public virtual void OnCancel()
    {
        IsPressed = false;
        Leave();
    }

    /// <summary>Returns the nearest container under the middle of the element.</summary>
    public IDragItemHoverable? FindContainer()
    {
        var count = Colliders.At(Position2D, ~0, Below);
        for (var i = 0; i < count; i++)
            if (Below[i].Get<IDragItemHoverable>() is { } container)
                return container;
        return null;
    }

    public void DetectDrag()
    {
        IsHorizontalTouchDragged |= MathF.Abs(TouchPositionOnDown.X - TouchPosition.X) > HorizontalDragDetectionOffset;
        IsVerticalTouchDragged |= MathF.Abs(TouchPositionOnDown.Y - TouchPosition.Y) > VerticalDragDetectionOffset;
        IsHorizontalMoved |= MathF.Abs(PositionOnDown.X - Position.X) > HorizontalDragDetectionOffset;
        IsVerticalMoved |= MathF.Abs(PositionOnDown.Y - Position.Y) > VerticalDragDetectionOffset;
    }

    /// <summary>Called when the element is let go. The container is null when there was none, or when the press was cancelled.</summary>
    protected abstract void OnDroppedOver(IDragItemHoverable? hoverable);

    /// <summary>Returns where the element goes when the finger is at the given place.</summary>
    protected virtual Vector3 Move(Vector2 touchPosition) => new(touchPosition, Position.Z);

    private void Leave()
    {
        var left = _container;
        _container = null;
        if (left.IsAlive())
            left.OnHoverExit();
    }
}

/// <summary>An element to drag that carries a record.</summary>
public abstract class DragElement<T> : DragElement
{
    public T Data { get; set; } = default!;

    public void SetData(T data)
    {
        Data = data;
        OnSetData(Data);
    }

    protected abstract void OnSetData(T data);
}
