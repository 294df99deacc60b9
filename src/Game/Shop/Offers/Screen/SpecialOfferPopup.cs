using Lumora.Data;

namespace Lumora.Shop;

/// <summary>Shows the offers of the current board as cards, side by side.</summary>
public sealed class SpecialOfferPopup : Popup<SpecialOfferPopup.Param>
{
    public new sealed class Param : PurchaseViewParam
    {
        public IEnumerable<OfferProduct> Products { get; init; } = [];
        public OfferProduct? SelectedProduct { get; init; }
        /// <summary>Whether the counters go back behind the popup after a purchase.</summary>
        public bool OnlyCoverInit { get; init; }
    }

    [Stored] private HorizontalSnappedListView _listView = null!;
    [Stored] private FadeGroup _fadeGroup = null!;

    private bool _isAsking;

    /// <summary>Whether the popup was open in this run of the game, so that the main page does not open it by itself.</summary>
    public static bool IsFirstShown { get; private set; }

    public IEnumerable<SpecialOfferView> Cards => _listView.Items.OfType<SpecialOfferView>();
    public SpecialOfferView? CurrentCard => Cards.ElementAtOrDefault(_listView.CurrentIndex);

    private bool IsLastChance => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.LastChancePopUp)
        && CurrentCard?.Product is { Timer.IsElapsed: true } offer
        && (offer is StarterPackProduct ? ConstantsConfig.EnableLastChanceInStarterPacks : ConstantsConfig.EnableLastChanceInSpecialOffers);

    public override void BackPressed()
    {
        if (!IsLastChance)
            base.BackPressed();
        else if (!_isAsking && ViewState == ViewState.Opened)
            AskBeforeLeaving().Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        // A popup that comes back from behind another one has its old list, with offers that were bought meanwhile.
        var offers = ViewParam.Products.Where(static offer => offer.IsForCurrentBoard && offer.AvailableForPurchase).ToList();
        foreach (var offer in offers)
        {
            var card = Recycler.Get<SpecialOfferView>()!;
            _listView.Add(card);
            card.CoverLoaded += OnCoverLoaded;
            card.PurchaseSuccess += OnPurchaseSuccess;
            card.SetData(offer, ViewParam.Reason, hideBarAfterPurchase: ViewParam.OnlyCoverInit);
        }
        _listView.Init(0);
        _listView.CurrentIndex = offers.FindIndex(offer => offer == ViewParam.SelectedProduct);
        IsFirstShown = true;
    }

    protected override Task DoShow()
    {
        MainTopBar.MoveTo(LayerHelper.Page);
        return base.DoShow();
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _fadeGroup.Clear();
        _listView.Clear();
    }

    private async Task AskBeforeLeaving()
    {
        _isAsking = true;
        var leaves = await SpecialOfferLastChanceMessageBox.OpenForResultAsync();
        _isAsking = false;
        if (leaves)
            base.BackPressed();
    }

    private void OnCoverLoaded(SpecialOfferView card)
    {
        if (card.CoverAnimation != null)
            _fadeGroup.FadeGroups.Add(card.CoverAnimation);
    }

    private void OnPurchaseSuccess(OfferProduct offer)
    {
        if (offer.AvailableForPurchase)
            return;
        // The last card leaves with the popup.
        if (_listView.Count == 1)
            Close();
        else
            _listView.Withdraw(Cards.FirstOrDefault(card => card.Product == offer)).Forget();
    }
}
