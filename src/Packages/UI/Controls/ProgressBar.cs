using Engine;

namespace Velmoran.UI;

/// <summary>Shows a value from 0 to 1 as a part of a sprite.</summary>
public sealed class ProgressBar : Element
{
    [Stored] private Axes _axes = Axes.Horizontal;

    public FlatClippedSprite ProgressSprite = null!;

    /// <summary>Raised whenever the value is set, even to the same one.</summary>
    public event Action<float>? Changed;

    public float Value
    {
        get => _axes == Axes.Horizontal ? Rect.Width : Rect.Height;
        set
        {
            value = value.Clamp01();
            Rect = _axes == Axes.Horizontal ? Rect with { Width = value } : Rect with { Height = value };
            Changed.Raise(value);
        }
    }

    public Rect Rect { get => ProgressSprite.ClipRect; set => ProgressSprite.ClipRect = value; }
}
