namespace Lumora;

/// <summary>An area that raises events when it is pressed and released.</summary>
public sealed class PressableArea : Component, IPressable
{
    public event Action? Pressed;
    public event Action? Released;

    public bool IsPressed { get; private set; }

    public void OnDown(InputPoint point)
    {
        IsPressed = true;
        Pressed.Raise();
    }

    public void OnUp(InputPoint point)
    {
        IsPressed = false;
        Released.Raise();
    }

    /// <summary>Resets <see cref="IsPressed"/> without raising an event.</summary>
    public void UnPress() => IsPressed = false;
}
