using Engine;

namespace Velmoran.UI;

/// <summary>How one view wants what lies behind it.</summary>
public sealed class GaussianBlurParam
{
    /// <summary>At once, without fading in.</summary>
    public bool Fast;
    /// <summary>Multiplies the picture.</summary>
    public Color Color = Color.Black;
    /// <summary>A screen of 720 pixels is this many times wider than the blurred picture.</summary>
    public float DownScale = 15;
}
