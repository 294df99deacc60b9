using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>A category of the shop: a heading and its cards. It comes from the <see cref="ShopPool"/> and is filled anew each time.</summary>
public abstract class BaseShopCategoryView : ListElement, Velmoran.ObjectPool.IReleasable
{
    [Stored] private ShopCategoryType _categoryType;
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private Text _headerLabel = null!, _descriptionLabel = null!;

    /// <summary>Raised when the player has opened the chain box from one of the cards.</summary>
    public event Action<ShopCategoryType>? InfoShown;
    /// <summary>Raised when the category has nothing left to show.</summary>
    public event Action<BaseShopCategoryView>? BecomeEmpty;

    public ShopCategoryType CategoryType => _categoryType;
    public BaseUiAnimation Animation => _animation;
    public PurchaseReason PurchaseReason { get; private set; } = null!;

    protected PurchaseConfig.ShopCategoryInfo? Info => PurchaseConfig.GetShopCategoryInfo(_categoryType);

    public void Setup(PurchaseReason reason)
    {
        PurchaseReason = reason;
        if (Info is { } info)
            (_headerLabel.Value, _descriptionLabel.Value) = (TextLocalization.GetTranslations(info.Header), TextLocalization.GetTranslations(info.Description));
        Setup();
    }

    public virtual void StopVfx() { }

    public virtual void OnReleased()
    {
        StopVfx();
        (InfoShown, BecomeEmpty) = (null, null);
    }

    protected abstract void Setup();

    protected void OnBecomeEmpty() => BecomeEmpty.Raise(this);
    protected void OnInfoShown() => InfoShown.Raise(_categoryType);

    /// <summary>Gives each card the goods at its index, and hides the cards that are left.</summary>
    protected static void Fill<TCard, TGoods>(TCard[] cards, IEnumerable<TGoods?> goods, Action<TCard, TGoods, int> setup) where TCard : Component where TGoods : class
    {
        var all = goods.Take(cards.Length).ToList();
        foreach (var (i, card) in cards.Index())
        {
            var own = all.ElementAtOrDefault(i);
            card.Object.SetActive(own is not null);
            if (own is not null)
                setup(card, own, i);
        }
    }
}
