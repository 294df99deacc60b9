using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Shows that the player has reached a new level of the event, and its rewards, which belong to the player already. The claim button, which lets them
/// fly to their counters, is the only way to close the popup.
/// </summary>
public sealed class AdditionalGridEventLevelUpPopup : EventPopup<BaseAdditionalGridEventLevelUpPopupContent>
{
    public sealed class LevelUpPopupParam : ViewParam
    {
        /// <summary>The level that the player has reached.</summary>
        public int Level { get; init; }
        /// <summary>The currencies that the player has got for the completed level, including those that the event's ticket adds.</summary>
        public List<EventCurrencyReward> Currencies { get; init; } = [];
        public List<EventTokenReward> Tokens { get; init; } = [];
    }

    /// <summary>The currencies whose counters were shown before the popup opened. They are shown again when it closes.</summary>
    private Currency[] _pageCounters = [];

    public LevelUpPopupParam ViewParam { get; private set; } = null!;
    public BaseButton ClaimButton => Content.ClaimButton;

    protected override Task<BaseAdditionalGridEventLevelUpPopupContent> Load() => AdditionalGridEventDataManager.CurrentContent!.GetLevelUpPopupContent(Transform);
    protected override BaseUiAnimation GetAnimation(BaseAdditionalGridEventLevelUpPopupContent content) => content.Animation;

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        ViewParam = viewParam.For<LevelUpPopupParam>(this);
        base.OnOpenStart(viewParam);
    }

    protected override void OnContentOpenStart(ViewParam? viewParam)
    {
        Content.ClaimClicked += OnClaimed;
        Content.OnOpenStart(ViewParam);
    }

    protected override Task DoShow()
    {
        _pageCounters = MainTopBar.GetShowedCurrencies();
        ShowCounters(LayerHelper.Popup, Content.Paid);
        return Task.WhenAll(base.DoShow(), Content.DoShow());
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        Content.OnOpenComplete();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        Content.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        ShowCounters(LayerHelper.Page, _pageCounters);
        Content.ClaimClicked -= OnClaimed;
        Content.OnCloseComplete();
        base.OnCloseComplete();
    }

    private static void ShowCounters(int layer, Currency[] counters)
    {
        var hasShop = BasePage.TopPage is MainPage or MergePage && layer == LayerHelper.Page;
        MainTopBar.Instance?.DoShow(layer, showSettings: false, showShop: hasShop, showOffer: hasShop, counters).Forget();
    }

    private void OnClaimed() => CloseLast();
}
