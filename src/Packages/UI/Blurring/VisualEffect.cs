using Engine;

namespace Velmoran.UI;

/// <summary>Where everybody finds the one blur of the screen.</summary>
public sealed class VisualEffect : Component
{
    [Stored] private GaussianBlur _blur = null!;

    public static VisualEffect? Instance { get; private set; }

    /// <summary>None before the cameras stand.</summary>
    public static GaussianBlur? Blur => Instance != null ? Instance._blur : null;

    protected override void OnWake() => Instance = this;
}
