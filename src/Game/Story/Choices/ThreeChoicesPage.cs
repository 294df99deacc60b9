using System.Globalization;
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Online;

namespace Lumora.Story;

/// <summary>
/// A page with three options on cards, which cost bucks, and a video that earns some. Whoever opens the page acts on the choice, saves it and closes
/// the page.
/// </summary>
public sealed class ThreeChoicesPage : Page<ThreeChoicesPage.ThreeChoicesParam>
{
    private const int Particles = 7;

    public sealed class ThreeChoicesParam : ViewParam
    {
        /// <summary>The three options. Without them the page waits for <see cref="ShowChoices"/>.</summary>
        public List<ChoiceParam>? Options { get; init; }
    }

    public sealed class ChoiceParam
    {
        /// <summary>The picture on the card, from the <see cref="Recycler"/>. The card gives it back.</summary>
        public required BaseSkinIcon Icon { get; init; }
        public int Price { get; init; }
        public bool IsPurchased { get; init; }
        public Action? Preview { get; init; }
        /// <summary>Called when the player takes the option, after it was paid if it had to be.</summary>
        public Action? Select { get; init; }
    }

    [Stored] private ThreeOptionsPanel _panel = null!;
    [Stored] private BaseButton _buttonAd = null!;
    [Stored] private BaseUiAnimation _animatorButtonAd = null!;
    [Stored] private Text _labelValueButtonAd = null!;

    private List<ChoiceParam> _sets = [];

    public ThreeOptionsPanel Panel => _panel;

    public Task ShowChoices(IEnumerable<ChoiceParam> options)
    {
        _sets = [.. options];
        _panel.Fill(new(DataOf(_sets[0]), DataOf(_sets[1]), DataOf(_sets[2])));
        return Task.WhenAll(
            _panel.DoShow(),
            _animatorButtonAd.DoShow(0),
            MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: false, showShop: false, showOffer: false, Currency.Bucks) ?? Task.CompletedTask);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _panel.Preview += (card, i) =>
        {
            _sets[i].Preview.Raise();
            _panel.Highlight(card);
        };
        _panel.Buy += Buy;
        _panel.Select += Select;
        _buttonAd.Click += () => EarnBucks().Forget();
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        _panel.Hide();
        _animatorButtonAd.Hide();
        _labelValueButtonAd.Value = string.Create(CultureInfo.InvariantCulture, $"+{ConstantsConfig.BucksByAdFromEpisode}");
        base.OnOpenStart(param);
    }

    protected override async Task DoShow(View? previousView)
    {
        await base.DoShow(previousView).WaitAsync(Alive);
        if (ViewParam.Options is { } options)
            await ShowChoices(options);
    }

    protected override Task DoHide(View? nextView)
    {
        MainTopBar.Instance?.DoHide().Forget();
        return base.DoHide(nextView);
    }

    private static OptionElementData DataOf(ChoiceParam choice) => new()
    {
        Icon = choice.Icon,
        Price = choice.Price,
        Currency = Currency.Bucks,
        IsPurchased = choice.IsPurchased,
        AdsPlacement = RewardAdsPlacement.three_choices_page,
    };

    private void Buy(OptionElement card, int index)
    {
        DataFolder.WriteTogether();
        // A card keeps its price button when it is bought, so a second tap must cost nothing.
        if (!card.Data.IsPurchased && !PlayerDataManager.TrySpend(card.Data, GamePlacement.TreeChoicesPage, CurrencyBarUpdateType.Apply))
        {
            PlayerDataManager.OpenNotEnoughPopup(card.Data);
            return;
        }
        card.Data.IsPurchased = true;
        Select(card, index);
    }

    private void Select(OptionElement card, int index)
    {
        _panel.Highlight(card);
        _sets[index].Select.Raise();
    }

    private async Task EarnBucks()
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        if (!await AdsManager.ShowRewardWithMessage(RewardAdsPlacement.add_gems_in_shop, _buttonAd.Transform))
            return;
        PlayerDataManager.Receive(ConstantsConfig.BucksByAdFromEpisode, Currency.Bucks, GamePlacement.TreeChoicesPage_Gems_In_Shop, CurrencyBarUpdateType.None);
        if (MainTopBar.Get(Currency.Bucks) is { } bar)
            await bar.ApplyWithEffects(_buttonAd.Position, LayerHelper.Page, Particles);
    }
}
