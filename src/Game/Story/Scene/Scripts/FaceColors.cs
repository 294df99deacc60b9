using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>What a gag paints on the heroine's figure, and back again. Her look stays what it was.</summary>
public readonly record struct FaceColors(Color Skin, Color Lips, Color Eyebrows)
{
    /// <summary>Her skin is drawn white, so a look without a colour leaves it so.</summary>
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
