using Engine;

namespace Velmoran.UI;

/// <summary>Gives access to the one blur of the screen.</summary>
public sealed class VisualEffect : Component
{
    [Stored] private GaussianBlur _blur = null!;

    public static VisualEffect? Instance { get; private set; }

    /// <summary>The blur of the screen. Null before the cameras exist.</summary>
    public static GaussianBlur? Blur => Instance != null ? Instance._blur : null;

    protected override void OnWake() => Instance = this;
}
