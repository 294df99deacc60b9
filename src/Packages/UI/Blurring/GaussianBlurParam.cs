using Engine;

namespace Velmoran.UI;

/// <summary>How a view wants what lies behind it to be blurred.</summary>
public sealed class GaussianBlurParam
{
    /// <summary>Whether the blur is there at once, without fading in.</summary>
    public bool Fast;
    /// <summary>The tint, which multiplies the picture.</summary>
    public Color Color = Color.Black;
    /// <summary>How many times smaller than a screen of 720 pixels the blurred picture is.</summary>
    public float DownScale = 15;
}
