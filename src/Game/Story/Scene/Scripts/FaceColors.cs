using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>The colours of Nola's skin, lips and brows, for gags that paint them and bring them back. Her look stays what it was.</summary>
public readonly record struct FaceColors(Color Skin, Color Lips, Color Eyebrows)
{
    /// <summary>The colours of the current look. Nola's skin is drawn white, so a look without a colour leaves it white.</summary>
    public static FaceColors OfCurrentLook => new(Of(SkinCategory.SkinTone), Of(SkinCategory.Lips), Of(SkinCategory.EyeBrows));

    public static FaceColors All(Color color) => new(color, color, color);

    public void Paint(SkeletonAnimation nola)
    {
        SkinModificationBuilder.ApplySkinColor(nola, Skin);
        SkinModificationBuilder.ApplyLipsColor(nola, Lips);
        SkinModificationBuilder.ApplyEyebrowColor(nola, Eyebrows);
    }

    private static Color Of(SkinCategory category) => SkinModificationBuilder.Current.GetColor(category) ?? Color.White;
}
