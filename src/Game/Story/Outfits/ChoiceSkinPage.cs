using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>The page with three outfits on cards below Nola. A tap on a card tries its outfit on, and the card's button takes it.</summary>
public sealed class ChoiceSkinPage : Page<ChoiceSkinPage.ChoicesSkinPageParam>, IChoicePage
{
    public sealed class ChoicesSkinPageParam : ViewParam
    {
        public List<SkinSetData>? Options { get; init; }
        public BaseNolaView? Nola { get; init; }
    }

    private const int PaidCard = 2;
    private const RewardAdsPlacement Placement = RewardAdsPlacement.epic_skin_choise_click;

    [Stored] private DecorThreeOptionsPanel _panel = null!;

    private List<SkinSetData> _sets = [];
    /// <summary>The outfit that Nola wears and the player has not taken yet. Null when there is none.</summary>
    private SkinSetData? _tried;

    public static event Action? ChoicesShowed;
    /// <summary>Raised when an outfit was tried on or taken, before the event that tells which of the two it was.</summary>
    public static event Action<SkinSetData>? SkinViewed;
    public static event Action<SkinSetData>? SkinPreviewClicked;
    /// <summary>Raised when the player has taken an outfit, in whatever way.</summary>
    public static event Action<SkinSetData>? SkinEquipped;
    /// <summary>Raised after <see cref="SkinEquipped"/> when the outfit was paid with money or a video.</summary>
    public static event Action<SkinSetData>? SkinPurchased;

    public ThreeOptionsPanel Panel => _panel;
    public BaseButton SelectButton => _panel.SelectButton;
    /// <summary>Whether the cards come when the page opens. A lesson clears this, and calls <see cref="ShowChoices()"/> when it is time.</summary>
    public bool CanShowChoices { get; set; } = true;

    private BaseNolaView? Nola => ViewParam.Nola != null ? ViewParam.Nola : null;

    /// <summary>Puts a set over Nola's saved look, and makes the result her current look.</summary>
    public static SkinModificationBuilder GetChangedSkin(SkinSetData set)
    {
        SkinModificationBuilder.ResetCurrent();
        set.ApplyTo(SkinModificationBuilder.Current);
        return SkinModificationBuilder.Current;
    }

    public Task ShowChoices() => ViewParam.Options is { } options ? ShowChoices(options) : Task.CompletedTask;

    public async Task ShowChoices(List<SkinSetData> options)
    {
        (_sets, _tried) = ([.. options], null);
        _panel.Fill(new(CardOf(0), CardOf(1), CardOf(2)));
        await _panel.DoShow();
        PreloadSkins();
        ChoicesShowed.Raise();
    }

    public Task DoHideUI() => _panel.DoHide();

    protected override void OnCreate()
    {
        base.OnCreate();
        _panel.Preview += OnPreviewClick;
        _panel.Buy += OnBuyClick;
        _panel.Select += OnSelectClick;
        _panel.Ad += OnAdClick;
        _panel.Free += OnFreeClick;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        _panel.Hide();
        MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: true, showShop: false, showOffer: false, Currency.Bucks, Currency.Gems).Forget();
        base.OnOpenStart(viewParam);
    }

    protected override async Task DoShow(View? previousView)
    {
        await base.DoShow(previousView);
        if (CanShowChoices)
            await ShowChoices();
    }

    private OptionElementData CardOf(int i) => new()
    {
        Skin = _sets[i].Skin,
        Icon = _sets[i].Icon,
        IsPurchased = _sets[i].IsPurchased,
        Price = _sets[i].EpisodePrice,
        Currency = _sets[i].EpisodeCurrency,
        IsAd = i == PaidCard && Placement.IsAvailable(),
        IsFree = _sets[i].IsEpisodeFree,
        AdsPlacement = Placement,
    };

    private void PreloadSkins()
    {
        foreach (var set in _sets)
        {
            var look = SkinDataManager.GetCurrentSkinBuilder();
            set.ApplyTo(look);
            Nola?.PreloadSkin(look).Forget();
        }
    }

    private void OnPreviewClick(OptionElement card, int i)
    {
        SkinSelectDebug.Step("skin_select_1");
        var set = _tried = _sets[i];
        var look = GetChangedSkin(set);
        Dress(look, body: false, cloth: true, smiles: card.Data is { IsPurchased: false, IsAd: true });
        SkinSelectDebug.Step("skin_select_2");
        foreach (var item in set.Items)
            SkinDataManager.SkinViewed(item.Category, item.Skin);
        SkinViewed.Raise(set);
        SkinPreviewClicked.Raise(set);
        _panel.Highlight(card);
        (look.IsBodyChanged() ? Nola?.SuitReaction(toIdle: true) : Nola?.LumoraReaction(toIdle: true))?.Forget();
    }

    private void OnBuyClick(OptionElement card, int i)
    {
        SkinSelectDebug.Step("skin_select_3");
        var (set, price) = (_sets[i], card.Data.Resource);
        if (!PlayerDataManager.IsEnough(price))
        {
            SkinSelectDebug.Step("skin_select_4");
            Shortage.Explain(price.Amount, price.Currency);
            return;
        }
        DressUnlessTried(set, body: true, smiles: false);
        Record(card, set, price.CurrencyCategory == CurrencyCategory.Hard ? SourceType.HardCurrency : SourceType.SoftCurrency);
        PlayerDataManager.Spend(price, GamePlacement.ChoiceSkinPage, CurrencyBarUpdateType.Apply);
        Take(card, set, isPaid: true);
        SkinSelectDebug.Step("skin_select_4");
    }

    private void OnAdClick(OptionElement card, int i)
    {
        SkinSelectDebug.Step("skin_select_3");
        var set = _sets[i];
        Dress(GetChangedSkin(set), body: true, cloth: set != _tried, smiles: true);
        Record(card, set, SourceType.Ads);
        Take(card, set, isPaid: true);
        SkinSelectDebug.Step("skin_select_4");
    }

    private void OnFreeClick(OptionElement card, int i)
    {
        DressUnlessTried(_sets[i], body: true, smiles: false);
        Record(card, _sets[i], SourceType.Free);
        Take(card, _sets[i], isPaid: false);
    }

    private void OnSelectClick(OptionElement card, int i)
    {
        DressUnlessTried(_sets[i], body: card.Data.IsAd, smiles: card.Data.IsAd);
        Take(card, _sets[i], isPaid: false);
    }

    private void Dress(SkinModificationBuilder look, bool body, bool cloth, bool smiles) => Nola?.SetSkin(look, useHeadVfx: true, body, cloth, smiles).Forget();

    private void DressUnlessTried(SkinSetData set, bool body, bool smiles)
    {
        var look = GetChangedSkin(set);
        if (set != _tried)
            Dress(look, body, cloth: true, smiles);
    }

    private static void Record(OptionElement card, SkinSetData set, SourceType source)
    {
        DataFolder.WriteTogether();
        // The likes are saved with the outfit, because the story may never reach its end, and a look that is owned pays none.
        foreach (var item in set.Items)
            PlayerDataManager.AddLikes(item);
        SkinDataManager.Purchase(set, source);
        card.Data.IsPurchased = true;
    }

    private void Take(OptionElement card, SkinSetData set, bool isPaid)
    {
        _tried = null;
        // The card is highlighted first, because whoever hears of the outfit hides the cards.
        _panel.Highlight(card);
        SkinViewed.Raise(set);
        SkinEquipped.Raise(set);
        if (isPaid)
            SkinPurchased.Raise(set);
        Nola?.HappyReaction(toIdle: true).Forget();
    }
}
