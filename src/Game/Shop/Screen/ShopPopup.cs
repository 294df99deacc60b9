/*
 * Builds a scrolling shop from pooled category views and takes it apart again at each closing.
 * Before the opening, each shelf whose conditions hold gets a view, which joins the list behind
 * its tab, the shared animations and the row of tabs. The opening then lays out the tabs, jumps to
 * the requested category and changes the top bar. Closing first stops effects and extra counters,
 * and once complete empties the lists and tabs, so that the next opening starts from nothing.
 * Callers get in through Offer, which scrolls a shop that is already on top instead of opening
 * another.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Shop;

/// <summary>The shop: a row of tabs, and behind each a list of the categories that the player may see on this board.</summary>
public sealed partial class ShopPopup : Popup<ShopPopup.ShopPopupParams>
{
    private const float TabStep = 4.6f, GlideTime = 0.5f;

    public sealed class ShopPopupParams : PurchaseViewParam
    {
        /// <summary>The category at which the shop opens. It changes when the player opens the chain box from another one.</summary>
        public ShopCategoryType Category { get; set; }
        /// <summary>How much of the category's currency the player needs, or -1. The shop closes once they have that.</summary>
        public int Amount { get; set; } = -1;
    }

    /// <summary>
    /// The list and the tab that belong to one category. Categories may share a tab, so code that
    /// walks through the stored pages can meet the same one twice.
    /// </summary>
    public sealed class ShopTabParams
    {
        public ShopListView ListView = null!;
        public ShopTab Tab = null!;
    }

    /// <summary>
    /// The conditions for one category. IsIntroduced is worked out whenever Shelves is read,
    /// because that property builds a new array each time, so tutorial and event states are
    /// current.
    /// </summary>
    private readonly record struct Shelf(ShopCategoryType Category, string Feature, string PoolKey, bool IsIntroduced = true);

    [Stored] private SerializedDictionary<ShopCategoryType, ShopTabParams> _tabParams = [];
    [Stored] private TabView _tabView = null!;
    [Stored] private AnimationsSet _animations = null!;
    [Stored] private ListFooterElement _listFooterElement = null!;
    [Stored] private ParticleSystem _footerVfx = null!;
    [Stored] private FreePackPointer _freePackPointer = null!;

    /// <summary>
    /// The views of this opening in shelf order, less those that have since become empty.
    /// </summary>
    private readonly List<BaseShopCategoryView> _categoryViews = [];
    /// <summary>
    /// Which top bar buttons were visible before the shop hid them; just these come back at
    /// closing.
    /// </summary>
    private (bool Shop, bool Settings) _hiddenButtons;
    /// <summary>
    /// The counters that the top bar showed at the opening, and which therefore stay when the shop
    /// closes.
    /// </summary>
    private Currency[] _pageCounters = [];

    /// <summary>All categories with their conditions, in the order in which they stand.</summary>
    private static Shelf[] Shelves =>
    [
        new(ShopCategoryType.Gems, FeatureNames.GemsShopCategory, "CurrencyShopCategoryView [Gems]", TutorialController.IsGemsBarAvailable),
        new(ShopCategoryType.Energy, FeatureNames.EnergyShopCategory, "SpecialTokensShopCategoryView [Energy]", TutorialController.IsEnergyBarAvailable),
        new(ShopCategoryType.EventEnergy, FeatureNames.EnergyShopCategory, "SpecialTokensShopCategoryView [EventEnergy]", TutorialController.IsEnergyBarAvailable && AdditionalGridEventDataManager.IsEventRunning),
        new(ShopCategoryType.Bucks, FeatureNames.BucksShopCategory, "CurrencyShopCategoryView [Bucks]", TutorialController.IsBucksBarAvailable),
        new(ShopCategoryType.Boosters, FeatureNames.BoostersShopCategory, "SpecialTokensShopCategoryView [Boosters]"),
        new(ShopCategoryType.Tokens, FeatureNames.TokenSaleShopCategory, "ShopCategoryView [Tokens]"),
        new(ShopCategoryType.Bundles, FeatureNames.BundlesShopCategory, "ShopCategoryView [Bundles]"),
    ];

    private static IEnumerable<Shelf> OpenShelves => Shelves.Where(static shelf => shelf.IsIntroduced
        && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(shelf.Feature)
        && ShopDataManager.IsSoldHere(shelf.Category));

    /// <summary>Leads to where a currency is sold, in the open shop or in a new one. Nothing happens before the shop is unlocked.</summary>
    /// <param name="amount">How much of the currency the player needs, or -1.</param>
    public static void Offer(Currency currency, int amount = -1)
    {
        var category = PurchaseConfig.GetShopCategoryType(currency);
        // An open shop only scrolls. The amount is not passed on, so the condition on which it
        // closes by itself stays as it was.
        if (Top is ShopPopup shop)
            shop.ScrollTo(category, withAnimation: true, ListView.AnchorPosition.StartListArea);
        else if (ShopDataManager.IsShopPopupAvailable)
            PopupManager.Open<ShopPopup>(new ShopPopupParams { Category = category, Amount = amount }, closeLast: false);
    }

    public ShopListView GetListView(ShopCategoryType type) => _tabParams[type].ListView;

    public T? GetCategory<T>() where T : BaseShopCategoryView => _categoryViews.OfType<T>().FirstOrDefault();

    /// <summary>The view of a category, or null if this opening of the shop does not show it.</summary>
    public BaseShopCategoryView? GetCategory(ShopCategoryType type) => _categoryViews.Find(view => view.CategoryType == type);

    public void ScrollTo(ShopCategoryType categoryToShow, bool withAnimation, ListView.AnchorPosition anchorPosition)
    {
        // A category that is locked, not sold here or already emptied has no view, and the shop
        // stays where it is.
        if (GetCategory(categoryToShow) is not { } view)
            return;
        var (tab, list) = (_tabParams[categoryToShow].Tab, GetListView(categoryToShow));
        _tabView.Open(tab, isForced: !withAnimation);
        _listFooterElement.Init(list);
        // The index comes from the tab's own list, since _categoryViews counts across all tabs.
        // The glide is not awaited, so this method returns before it ends.
        if (withAnimation)
            list.DoShow(list.Items.IndexOf(view), anchorPosition, GlideTime).Forget();
        else
            list.Show(list.Items.IndexOf(view), anchorPosition);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The event is static and outlives the popup, so OnDestroy has to take the handler off
        // again.
        CurrencyShopItem.StaticClick += OnCurrencyShopItemClick;
        // One handler for each tab is enough, even where several categories share it.
        foreach (var page in _tabParams.Values.DistinctBy(static page => page.Tab))
            page.Tab.Click += () => _listFooterElement.Init(page.ListView);
    }

    protected override void OnDestroy()
    {
        CurrencyShopItem.StaticClick -= OnCurrencyShopItemClick;
        base.OnDestroy();
    }

    // The categories are made off screen, one in each frame, because all at once would hold one frame up for long.
    protected override async Task OnBeforeOpenStartAsync(ViewParam? param)
    {
        var reason = (param as PurchaseViewParam)?.Reason ?? new();
        Analytics.Shop(reason);
        // The copy settles the choice of shelves at once. Without it, the conditions would be
        // checked one by one over the frames that follow.
        foreach (var shelf in OpenShelves.ToList())
        {
            await Wait.NextFrame(Alive);
            AddCategory(shelf, reason);
        }
        // The pictures can be requested only now that the views exist. The wait ends after about
        // half a second even if some are not ready.
        await ShopPreloader.DrawPictures(this);
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        var tabs = _tabView.Tabs;
        // Centres the row on zero: three tabs stand at -4.6, 0 and 4.6, two at -2.3 and 2.3.
        foreach (var (i, tab) in tabs.Index())
            tab.SetLocalPositionX((i - (tabs.Count - 1) / 2f) * TabStep);
        _tabView.Init();
        foreach (var tab in tabs.OfType<ShopTab>())
            tab.ShowBadge();
        _animations.Hide();
        ScrollTo(ViewParam.Category, withAnimation: false, ListView.AnchorPosition.StartListArea);

        _listFooterElement.Object.SetActive(tabs.Count > 0);
        // ScrollTo gives the footer no list when the requested category is not shown, so the
        // footer takes the list of an active page here.
        if (_tabParams.Values.FirstOrDefault(static page => page.ListView.Object.Active) is { } shown)
            _listFooterElement.Init(shown.ListView);
        _footerVfx.Play();
        // The pointer copies the cards at this moment, so the views must have been set up before.
        _freePackPointer.Follow(_categoryViews.OfType<CurrencyShopCategoryView>().SelectMany(static view => view.Items));
        PrepareTopBar();
    }

    protected override Task DoShow() => Task.WhenAll(base.DoShow(), _animations.DoShow(0));

    protected override void OnCloseStart()
    {
        Stack.Clear();
        _footerVfx.Stop(clear: true);
        _categoryViews.ForEach(static view => view.StopVfx());
        // A counter that came up for a purchase goes with the shop.
        foreach (var currency in MainTopBar.GetShowedCurrencies().Except(_pageCounters))
            MainTopBar.Get(currency)?.DoHide().Forget();
        TooltipManager.DoHide();
        base.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        // The pointer reads its cards in every late update, so it lets go of them before the lists
        // give their views back.
        _freePackPointer.Stop();
        foreach (var page in _tabParams.Values)
        {
            page.ListView.Clear();
            page.Tab.Dispose();
            page.Tab.Object.SetActive(false);
        }
        _categoryViews.Clear();
        _animations.Clear();
        // AddCategory enters tabs anew, and a tab left over from this opening would still take up
        // a place in the row.
        _tabView.Tabs.Clear();
        if (_hiddenButtons.Shop)
            MainTopBar.Instance?.ToggleShop(true);
        if (_hiddenButtons.Settings)
            MainTopBar.Instance?.ToggleSettings(true);
        base.OnCloseComplete();
    }

    private void AddCategory(Shelf shelf, PurchaseReason reason)
    {
        // A new category needs an entry in _tabParams as well as a shelf, or this lookup throws.
        var (page, view) = (_tabParams[shelf.Category], ShopPool.Get<BaseShopCategoryView>(shelf.PoolKey)!);
        _categoryViews.Add(view);
        _animations.Add(view.Animation);
        page.ListView.Add(view);
        page.Tab.Object.SetActive(true);
        // A shared tab enters the row once, at the place of its first open shelf.
        if (!_tabView.Tabs.Contains(page.Tab))
            _tabView.Tabs.Add(page.Tab);
        view.InfoShown += category => ViewParam.Category = category;
        view.BecomeEmpty += ViewOnBecomeEmpty;
        // Setup comes last, so that a view which reports itself empty during it is already in the
        // lists and has its handler.
        view.Setup(reason);
    }

    /// <summary>
    /// Takes a view out of everything that refers to it, after which GetCategory no longer finds
    /// it. Its tab stays in the row until the shop closes.
    /// </summary>
    private void ViewOnBecomeEmpty(BaseShopCategoryView view)
    {
        _categoryViews.Remove(view);
        _animations.Remove(view.Animation);
        GetListView(view.CategoryType).Remove(view);
    }

    private void PrepareTopBar()
    {
        if (MainTopBar.Instance is not { } bar)
            return;
        (_hiddenButtons, _pageCounters) = ((MainTopBar.ShopButton.IsShown, MainTopBar.SettingButton.IsShown), MainTopBar.GetShowedCurrencies());
        // The buttons' state has been recorded above. Hiding them first would record both as
        // hidden, and they would not return at closing.
        bar.HidePluses();
        bar.ToggleShop(false);
        bar.ToggleSettings(false);
    }
}
