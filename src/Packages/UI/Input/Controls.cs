using System.Numerics;

namespace Velmoran.UI;

/// <summary>Something that a pointer can reach. It is always a component beside a collider.</summary>
public interface IControl;

public interface IClickable : IControl
{
    void OnClick();
}

/// <summary>A control that looks pressed while the pointer is on it.</summary>
public interface IPressable : IControl
{
    void OnDown(InputPoint point);
    /// <summary>Called when the pointer was lifted or has left the control. It may come back in the same press.</summary>
    void OnUp(InputPoint point);
}

/// <summary>A control that follows the whole press, wherever the pointer goes.</summary>
public interface IHoldable : IControl
{
    void OnDown(InputPoint point);
    void OnHold(InputPoint point);
    void OnRelease(InputPoint point);
}

/// <summary>A control that is told when a press ends for another reason than the player's.</summary>
public interface ICancelable : IControl
{
    void OnCancel();
}

/// <summary>A control that is told when the mouse is over it. All places are in the world.</summary>
public interface IHoverable : IControl
{
    void OnHoverEnter(Vector2 position);
    void OnHoverOver(Vector2 position);
    void OnHoverExit();
}

public interface IScrollable : IControl
{
    void OnScroll(Vector2 scrollDelta);
}

/// <summary>A control that takes part in the presses of the controls below it in the tree, as a list does in those of its buttons.</summary>
public interface IChildControlDetectable : IControl;

/// <summary>A control that keeps its presses, and those of the controls below it, from everything further up in the tree.</summary>
public interface IParentControlDetectionBlocker : IControl;

/// <summary>A control that lets touches through to what lies behind it.</summary>
public interface IThrough : IControl;
