/*
 * Shows the looks of one type at a time, chosen by filter buttons, and pays gems for a video.
 * ReadData has to come before Select, because Data starts out empty; the two subclasses differ
 * only in which data they read. Subscribe and Unsubscribe belong in pairs, since the card events
 * are static and would otherwise keep calling this list. Clear empties the row and lets the same
 * type be selected again.
 */
using System.Globalization;
using Lumora.Data;
using Lumora.Online;

namespace Lumora.Heroine;

/// <summary>
/// An older form of <see cref="SkinShopPanel"/>: salon and wardrobe have a panel each, with unsorted cards and a button that gives gems for a video.
/// </summary>
public abstract class BaseSkinShopPanel : Component
{
    private const int GemsInFlight = 7;

    [Stored] private List<BaseSkinsFilterButton> _buttons = [];
    [Stored] private SkinShopListView _listView = null!;
    [Stored] private BaseButton _moreGemsButton = null!;
    [Stored] private Text _labelAmountMoreGems = null!;

    /// <summary>
    /// Needed because CurrentType starts at 0, which may be a real type: without it the first
    /// Select(0) would return early and leave the row empty.
    /// </summary>
    private bool _isFilled;

    public event Action? TabChanged;

    public int CurrentType { get; private set; }
    public SkinShopPanelData Data { get; protected set; } = [];
    public SkinShopListView ListView => _listView;

    /// <summary>
    /// Replaces Data only; the row keeps its old cards until the next Select that fills it.
    /// </summary>
    public abstract void ReadData();

    public void Subscribe()
    {
        ShopSkinElement.PreviewClick += _listView.SetSelected;
        ShopSkinElement.BuyClick += _listView.SetSelected;
        ShopSkinElement.SelectClick += _listView.SetSelected;
        ShopSkinElement.AdClick += _listView.SetSelected;
    }

    public void Unsubscribe()
    {
        ShopSkinElement.PreviewClick -= _listView.SetSelected;
        ShopSkinElement.BuyClick -= _listView.SetSelected;
        ShopSkinElement.SelectClick -= _listView.SetSelected;
        ShopSkinElement.AdClick -= _listView.SetSelected;
    }

    public void Select(int type)
    {
        if (_isFilled && type == CurrentType)
            return;
        (_isFilled, CurrentType) = (true, type);
        _buttons.ForEach(button => button.SetActive(button.Type == type, animated: true));
        // The type must be a key of Data, or the indexer throws.
        _listView.Fill(Data[type].Items);
        // The same constant is paid out in OnMoreGemsButtonClick, so label and reward agree.
        _labelAmountMoreGems.Value = string.Create(CultureInfo.InvariantCulture, $"+{ConstantsConfig.BucksByAdFromShop}");
        TabChanged.Raise();
    }

    public void Clear()
    {
        _isFilled = false;
        _buttons.ForEach(static button => button.SetActive(false, animated: false));
        _listView.Clear();
    }

    public async Task OnMoreGemsButtonClick()
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        // Read before the video, so the gems fly from where the button stood when it was tapped.
        var start = _moreGemsButton.Position;
        if (!await AdsManager.ShowRewardWithMessage(RewardAdsPlacement.add_gems_in_shop, _moreGemsButton.Transform))
            return;
        // The gems are received first, so they count even when there is no bar to animate.
        PlayerDataManager.Receive(ConstantsConfig.BucksByAdFromShop, Currency.Gems, GamePlacement.SkinShopPanel_Gems_In_Shop, CurrencyBarUpdateType.None);
        if (MainTopBar.Get(Currency.Gems) is { } bar)
            await bar.ApplyWithEffects(start, LayerHelper.Page, GemsInFlight);
    }

    protected override void OnWake()
    {
        Clear();
        _buttons.ForEach(button => button.Click += () => Select(button.Type));
        _moreGemsButton.Click += () => OnMoreGemsButtonClick().Forget();
    }
}

public sealed class SalonSkinShopPanel : BaseSkinShopPanel
{
    public override void ReadData() => Data = SkinShopPanelData.Salon;
}

public sealed class WardrobeSkinShopPanel : BaseSkinShopPanel
{
    public override void ReadData() => Data = SkinShopPanelData.Wardrobe;
}
