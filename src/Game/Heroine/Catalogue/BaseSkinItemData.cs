namespace Lumora.Heroine;

/// <summary>Anything that can be added to Nola's look, such as an outfit or a whole set.</summary>
public interface ISkinModificator
{
    void ApplyTo(SkinModificationBuilder builder);
}

/// <summary>One part of Nola's look, such as a hairstyle, an outfit or a lip colour.</summary>
public abstract class BaseSkinItemData : SettingsAsset, ISkinModificator
{
    [Stored] private string _skin = "";

    private (bool IsReplaced, string Replacement)? _replaceData;

    /// <summary>The part's own id, even when the configuration replaces the part by another one.</summary>
    public string SearchId => _skin;
    /// <summary>
    /// The id of the part that replaces this one, if any. It is looked up once, so that a part does not turn into another one while Nola wears it.
    /// </summary>
    public (bool IsReplaced, string Replacement) ReplaceData => _replaceData ??= SkinReplacementConfig.GetReplacement(_skin);
    /// <summary>The id under which the part is worn, saved and priced: its own, or that of its replacement.</summary>
    public string Skin => ReplaceData.IsReplaced ? ReplaceData.Replacement : _skin;

    public SkinConfig Config => SkinConfigs.GetConfig(Skin) ?? new(StorageCategory);
    public SkinCategory Category => Config.Category;
    public bool CanBePurchased => !ReplaceData.IsReplaced && Config.CanBePurchased;
    public SkinPriceConfig ShopConfig => Config.ShopConfig;
    public SkinPriceConfig EpisodeConfig => Config.EpisodeConfig;
    public int LikesReward => Config.LikesReward;
    public ProgressionLock ProgressionLock => Config.ProgressionLock;

    /// <summary>A new icon from the recycler, to which the caller returns it.</summary>
    public BaseSkinIcon Icon => IconFactory.Get();
    public abstract BaseSkinIconFactory IconFactory { get; }

    private SkinCategory StorageCategory => SkinStorage.SkinStorages.FirstOrDefault(storage => storage.Items.Contains(this))?.Category ?? default;

    public abstract void ApplyTo(SkinModificationBuilder builder);

    public virtual void Init() => ProgressionLock.Init();
}

/// <summary>A part of Nola's look that is a skin of her skeleton.</summary>
public sealed class SkeletonSkinItemData : BaseSkinItemData
{
    public override BaseSkinIconFactory IconFactory => field ??= new SpriteSkinIconFactory(Category, Skin);

    public override void ApplyTo(SkinModificationBuilder builder) => builder.SetSkin(Category, Skin);
}

/// <summary>A part of Nola's look that is a colour of skin, brows or lips.</summary>
public sealed class SkeletonColorSkinItemData : BaseSkinItemData
{
    public override BaseSkinIconFactory IconFactory =>
        field ??= Category == SkinCategory.Lips ? new LipsSkinIconFactory(Config.Color) : new ColorSkinIconFactory(Config.Color);

    public override void ApplyTo(SkinModificationBuilder builder) => builder.SetColor(Category, Config.Color);
}

/// <summary>A part of Nola's look that tints a skin. Several parts share that skin, each with its own colour.</summary>
public sealed class SkeletonColoredSkinItemData : BaseSkinItemData
{
    public override BaseSkinIconFactory IconFactory => field ??= new SpriteSkinIconFactory(Category, Skin);

    public override void ApplyTo(SkinModificationBuilder builder)
    {
        builder.SetSkin(Category, Config.SkinName);
        builder.SetColor(Category, Config.Color);
    }
}
