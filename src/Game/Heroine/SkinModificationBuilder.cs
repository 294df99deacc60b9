namespace Lumora.Heroine;

/// <summary>A look of the heroine: one part of each category.</summary>
public sealed class SkinModificationBuilder
{
    private readonly Dictionary<SkinCategory, string> _skeletonSkins = [];

    public string? GetSkin(SkinCategory category) => _skeletonSkins.GetValueOrDefault(category);
    public void SetSkin(SkinCategory category, string skin) => _skeletonSkins[category] = skin;
}
