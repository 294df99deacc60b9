using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Shop;

namespace Lumora;

/// <summary>The counters and buttons above the pages. Each page chooses which of them show, and they move along to the layer of whatever opens above
/// it.</summary>
public sealed class MainTopBar : Component
{
    private const float CountTime = 0.8f;

    /// <summary>All counters of the bar. No two have the same class or currency.</summary>
    [Stored] private BaseTopBar[] _bars = [];
    /// <summary>The settings button, which shares its place with the shop button.</summary>
    [Stored] private TopBarSettingButton _settingButton = null!;
    [Stored] private TopBarShopButton _shopButton = null!;
    [Stored] private TopBarOfferList _offersList = null!;

    private Dictionary<Type, BaseTopBar> _barTypeDictionary = [];
    private Dictionary<Currency, BaseTopBar> _barCurrencyDictionary = [];
    private bool _isLevelsPlaceLent;

    /// <summary>The top bar, or null while the game loads.</summary>
    public static MainTopBar? Instance { get; private set; }

    public static BucksBar BucksBar => GetBar<BucksBar>();
    public static EnergyBar EnergyBar => GetBar<EnergyBar>();
    public static EventEnergyBar EventEnergyBar => GetBar<EventEnergyBar>();
    public static EventExpBar EventExpBar => GetBar<EventExpBar>();
    public static GemsBar GemsBar => GetBar<GemsBar>();
    public static StarsBar StarsBar => GetBar<StarsBar>();
    public static LevelBar LevelBar => GetBar<LevelBar>();
    public static TopBarSettingButton SettingButton => Instance!._settingButton;
    public static TopBarShopButton ShopButton => Instance!._shopButton;
    public static TopBarOfferList OffersList => Instance!._offersList;

    private static BaseTopBar[] Bars => Instance?._bars ?? [];

    /// <summary>Switches off the counters and buttons that the game's flow does not have.</summary>
    public static void Init()
    {
        foreach (var bar in Bars)
            bar.Object.SetActive(bar is StarsBar ? ConstantsConfig.IsDefaultFlow : !ConstantsConfig.IsMergelessFlow);
        Instance?._shopButton.Object.SetActive(!ConstantsConfig.IsMergelessFlow);
        Instance?._offersList.Object.SetActive(!ConstantsConfig.IsMergelessFlow);
    }

    /// <summary>Returns the counter of a currency, or null if it has none or the game is loading. The counter of the Lantern Club's points stands in
    /// the order strip.</summary>
    public static BaseTopBar? Get(Currency currency) => currency == Currency.BPPoint
        ? GameService.MainGameContainer.GameController?.GetMechanics<TasksMechanics>()?.GetBattlePassBar()
        : Instance?._barCurrencyDictionary.GetValueOrDefault(currency);

    public static T GetBar<T>() where T : BaseTopBar => (T)Instance!._barTypeDictionary[typeof(T)];

    /// <summary>Returns the currencies that the bar shows now. Popups that change the bar use it to restore it afterwards.</summary>
    public static Currency[] GetShowedCurrencies() => [.. Bars.Where(static bar => bar.IsShowed).Select(static bar => bar.Currency)];

    public static void ApplyInstantly()
    {
        foreach (var bar in Bars)
            bar.ApplyInstantly();
    }

    /// <summary>Lets the currency's counter, if it has one, follow a change of the balance.</summary>
    public static void CatchUp(Currency currency, CurrencyBarUpdateType updateType = CurrencyBarUpdateType.Apply)
    {
        if (updateType == CurrencyBarUpdateType.None || Get(currency) is not { } bar)
            return;
        if (updateType == CurrencyBarUpdateType.ApplyInstantly)
            bar.ApplyInstantly();
        else
            bar.Apply(CountTime, 0, undo: updateType == CurrencyBarUpdateType.ApplyUndo).Forget();
    }

    /// <summary>Moves the bar to a layer without waiting for the animation. It does nothing while there is no bar.</summary>
    public static void MoveTo(int layer) => Instance?.ChangeLayer(layer).Forget();

    public Task DoShow(int layer = LayerHelper.Page, MainTopBarSettings? settings = null, bool showShop = false, bool showOffer = false)
    {
        settings ??= MainTopBarSettings.Empty;
        return DoShow(layer, settings.ShowSettingsButton, showShop, showOffer, settings.Currencies);
    }

    /// <summary>Shows the given counters and buttons and hides all others. A counter that comes alone stands in the middle. If both buttons are
    /// wanted, the shop's takes the place as soon as the shop is unlocked.</summary>
    public Task DoShow(int layer, bool showSettings, bool showShop, bool showOffer, params Currency[] currencies)
    {
        _isLevelsPlaceLent = false;
        var isAlone = currencies.Length == 1 && !showSettings && !showShop && !showOffer;
        // One that stays while the others leave would lie on them there.
        foreach (var bar in _bars.Where(bar => currencies.Contains(bar.Currency) && !(isAlone && bar.IsShowed)))
            bar.TakePlace(isAlone);
        List<Task> moves = [.. _bars.Select(bar => currencies.Contains(bar.Currency) ? bar.DoShow(layer) : bar.DoHide())];
        moves.Add(showSettings ? TakePlace(_settingButton, _shopButton, layer) : _settingButton.DoHide());
        if (!ConstantsConfig.IsMergelessFlow)
        {
            moves.Add(showShop && ShopDataManager.IsShopPopupAvailable ? TakePlace(_shopButton, _settingButton, layer) : _shopButton.DoHide());
            moves.Add(showOffer ? _offersList.DoShow() : _offersList.DoHide());
        }
        return Task.WhenAll(moves);
    }

    /// <summary>Hides everything in the bar but the shop button.</summary>
    public Task DoHide() => Task.WhenAll([.. _bars.Select(static bar => bar.DoHide()), _offersList.DoHide(), _settingButton.DoHide()]);

    /// <param name="delay">How long the move waits, in seconds.</param>
    public Task ChangeLayer(int layer, float delay = 0) =>
        Task.WhenAll([.. _bars.Select(bar => bar.ChangeLayer(layer, delay)), _settingButton.ChangeLayer(layer, delay), _shopButton.ChangeLayer(layer, delay)]);

    public void Hide()
    {
        foreach (var bar in _bars)
            bar.Hide();
        _settingButton.Hide();
        _shopButton.Hide();
        _offersList.Hide();
    }

    /// <summary>Lets the energy take the level's place if the page does not show it. Popups and rooms that pay energy call this.</summary>
    public async Task LendLevelsPlace()
    {
        if (EnergyBar.IsShowed || !LevelBar.IsShowed)
            return;
        _isLevelsPlaceLent = true;
        await LevelBar.DoHide();
        if (_isLevelsPlaceLent)
            await EnergyBar.DoShow(BasePopup.IsStackEmpty ? LayerHelper.Page : LayerHelper.Popup);
    }

    /// <summary>Gives the level its place back, unless another page has opened meanwhile. Popups call this when they close, and rooms when the energy
    /// has arrived.</summary>
    public async Task ReturnLevelsPlace()
    {
        if (!_isLevelsPlaceLent)
            return;
        await EnergyBar.DoHide();
        // A page that has opened meanwhile has ended the loan.
        if (!_isLevelsPlaceLent)
            return;
        _isLevelsPlaceLent = false;
        LevelBar.DoShow(LayerHelper.Page).Forget();
    }

    /// <summary>Hides the plus on each counter until the next popup has closed. The shop calls it.</summary>
    public void HidePluses()
    {
        foreach (var plus in AllBelow<TopBarPlus>())
            plus.Hide();
    }

    public void ToggleShop(bool isShopEnable)
    {
        if (!ConstantsConfig.IsMergelessFlow)
            Toggle(_shopButton, isShopEnable);
    }

    public void ToggleSettings(bool isEnable) => Toggle(_settingButton, isEnable);

    protected override void OnWake()
    {
        Instance = this;
        _barTypeDictionary = _bars.ToDictionary(static bar => bar.GetType());
        _barCurrencyDictionary = _bars.ToDictionary(static bar => bar.Currency);
        Hide();
        _offersList.Init();

        BucksBar.Clicked += static () => OpenFlow(FlowPopupConfig.FlowType.Bucks);
        StarsBar.Clicked += static () => OpenFlow(FlowPopupConfig.FlowType.Stars);
        LevelBar.Clicked += static () => OpenFlow(FlowPopupConfig.FlowType.Level);
        GemsBar.Clicked += OnClickGems;
        EnergyBar.Clicked += OnClickEnergy;
        EventEnergyBar.Clicked += OnClickEnergy;
        EventExpBar.Clicked += static () => PopupManager.Open<AdditionalGridEventRewardsPopup>(new PurchaseViewParam { IsUserCaused = true }, closeLast: false);
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    private static Task TakePlace(TopBarBaseButton button, TopBarBaseButton other, int layer)
    {
        other.Object.SetActive(false);
        button.Object.SetActive(true);
        return button.DoShow(layer);
    }

    private static void Toggle(TopBarBaseButton button, bool isOn)
    {
        if (isOn)
            button.DoShow(LayerHelper.Page).Forget();
        else
            button.Hide();
    }

    private static void OpenFlow(FlowPopupConfig.FlowType flow) =>
        BaseMessageBox.CloseAll(() => BasePopup.Open<FlowPopup>(new FlowPopup.Param { FlowType = flow, IsUserCaused = true }));

    private static void OnClickEnergy() => BaseMessageBox.CloseAll(static () => BasePopup.Open<MoreEnergyPopup>());

    private static void OnClickGems()
    {
        if (ShopDataManager.IsShopPopupAvailable)
            BaseMessageBox.CloseAll(static () => BasePopup.Open<ShopPopup>(new ShopPopup.ShopPopupParams { Category = ShopCategoryType.Gems, IsUserCaused = true }));
    }
}
