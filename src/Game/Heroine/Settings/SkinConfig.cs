namespace Lumora.Heroine;

public sealed class SkinConfig
{
    [Stored] private SkinCategory _category;
    [Stored] private string _skinName = "";
    [Stored] private bool _canBePurchased;
    [Stored] private SkinPriceConfig _shopConfig = new();
    [Stored] private SkinPriceConfig _episodeConfig = new();
    [Stored] private int _likesReward;
    [Stored] private ProgressionLock _progressionLock = new();
    [Stored] private Color _color = Color.White;

    public SkinConfig() { }

    /// <summary>Makes the settings of a part of a look that is not for sale and that no level unlocks.</summary>
    public SkinConfig(SkinCategory category) => _category = category;

    public SkinCategory Category => _category;
    /// <summary>The skeleton's skin that a <see cref="SkeletonColoredSkinItemData"/> tints.</summary>
    public string SkinName => _skinName;
    /// <summary>Whether the salon or the wardrobe offers this part of a look for sale.</summary>
    public bool CanBePurchased => _canBePurchased;
    public SkinPriceConfig ShopConfig => _shopConfig;
    public SkinPriceConfig EpisodeConfig => _episodeConfig;
    public int LikesReward => _likesReward;
    public ProgressionLock ProgressionLock => _progressionLock;
    public Color Color => _color;
}

public sealed class SkinPriceConfig
{
    [Stored] private bool _isFree;
    [Stored] private bool _isAd;
    [Stored] private int _price;
    [Stored] private Currency _currency;

    public bool IsFree => _isFree;
    /// <summary>Whether this part of a look can be had for watching a video.</summary>
    public bool IsAd => _isAd;
    public int Price => _price;
    public Currency Currency => _currency;
}
