namespace Lumora;

/// <summary>Tells when a finger comes down on it and leaves it.</summary>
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

    /// <summary>Tells nobody.</summary>
    public void UnPress() => IsPressed = false;
}
