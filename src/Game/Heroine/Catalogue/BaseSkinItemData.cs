namespace Lumora.Heroine;

/// <summary>One part of a look: a hairstyle, an outfit, a lip colour.</summary>
public abstract class BaseSkinItemData : SettingsAsset
{
    [Stored] private string _skin = "";

    public string Skin => _skin;
    public SkinConfig Config => SkinConfigs.GetConfig(Skin) ?? throw new KeyNotFoundException($"The look {Skin} has no settings");
    public SkinCategory Category => Config.Category;
    public bool CanBePurchased => Config.CanBePurchased;
    public int LikesReward => Config.LikesReward;
    public ProgressionLock ProgressionLock => Config.ProgressionLock;

    public abstract void ApplyTo(SkinModificationBuilder builder);
}

/// <summary>A part that is a skin of the heroine's skeleton.</summary>
public sealed class SkeletonSkinItemData : BaseSkinItemData
{
    public override void ApplyTo(SkinModificationBuilder builder) => builder.SetSkin(Category, Skin);
}
