using Lumora.Localization;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Shop;

/// <summary>The card of a booster or some energy that the player can take a few times a day: for gems, for a video or for nothing.</summary>
public sealed class LimitedTokenShopItem : TokenCard
{
    public const RewardAdsPlacement Video = RewardAdsPlacement.add_token_in_shop;

    [Stored] private ShinyImageAnimation _adButtonShine = null!;
    [Stored] private PunchScaleContainer _adButtonPunch = null!;
    [Stored] private SceneObject _adButtonState = null!, _noAdButtonState = null!;

    private ShopCategoryType _shopCategoryType;

    public static event Action? Purchased;

    public SpecialTokensCategoryConfig.Slot Data { get; private set; } = null!;
    public bool IsSold => Left <= 0;

    protected override bool IsForSale => !IsSold && !_noAdButtonState.ActiveSelf;

    private int Left => Data.PurchasesPerDay - ShopDataManager.GetPurchasedAmount(_shopCategoryType, Index);

    public void Setup(int index, ShopCategoryType category, SpecialTokensCategoryConfig.Slot slot)
    {
        (Index, _shopCategoryType, Data) = (index, category, slot);
        ShowToken(slot.TokenType, slot.Level);
        ShowPrice(slot.Cost, Currency.Gems);
        UpdateState();
        if (!slot.IsAd)
            return;
        _adButtonShine.StartShine(ShineDelay);
        _adButtonPunch.StartPunch(ShineDelay);
    }

    public void UpdateState()
    {
        var isForVideo = !IsSold && Data.IsAd;
        ShowStock(Texts.Common.Left(Math.Max(0, Left)), IsSold, showsPrice: !IsSold && !Data.IsAd);
        _adButtonState.SetActive(isForVideo && Video.IsAvailable());
        _noAdButtonState.SetActive(isForVideo && !Video.IsAvailable());
    }

    public override void StopShine()
    {
        base.StopShine();
        _adButtonShine.StopShine();
        _adButtonShine.Reset();
        _adButtonPunch.StopPunch(scale: true);
    }

    /// <summary>Counts a purchase and hands the token out. It is static because the card may be gone: the shop can close during a video.</summary>
    internal static void Grant(ShopCategoryType category, int index, SpecialTokensCategoryConfig.Slot slot)
    {
        DataFolder.WriteTogether();
        ShopDataManager.ItemPurchased(category, index);
        Deliver(slot.TokenType, slot.Level);
        Purchased.Raise();
    }

    protected override void ShowInfo()
    {
        if (!TutorialController.IsRunning)
            base.ShowInfo();
    }
}
