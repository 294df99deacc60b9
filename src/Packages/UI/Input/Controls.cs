using System.Numerics;

namespace Velmoran.UI;

/// <summary>What a pointer can reach. Always a component, beside a collider.</summary>
public interface IControl;

public interface IClickable : IControl
{
    void OnClick();
}

/// <summary>Looks pressed while the pointer is on it.</summary>
public interface IPressable : IControl
{
    void OnDown(InputPoint point);
    /// <summary>The pointer was lifted or left the control; it may come back in the same press.</summary>
    void OnUp(InputPoint point);
}

/// <summary>Follows the whole press, wherever the pointer goes.</summary>
public interface IHoldable : IControl
{
    void OnDown(InputPoint point);
    void OnHold(InputPoint point);
    void OnRelease(InputPoint point);
}

/// <summary>Hears when a press ends for another reason than the player's.</summary>
public interface ICancelable : IControl
{
    void OnCancel();
}

/// <summary>Places are in the world.</summary>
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

/// <summary>Takes part in the presses of the controls below it, as a list does in those of its buttons.</summary>
public interface IChildControlDetectable : IControl;

/// <summary>The presses of this control and of those below it reach nothing further up.</summary>
public interface IParentControlDetectionBlocker : IControl;

/// <summary>What lies behind this control is touched as well.</summary>
public interface IThrough : IControl;
