using Lumora.Data;
using Lumora.Events;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>Refills the energy of the board that the player is on: by its maximum for gems, or by a little for a video.</summary>
public sealed class MoreEnergyPopup : Popup, IAskedInLessons
{
    private const RewardAdsPlacement Video = RewardAdsPlacement.energy_refill;

    [Stored] private Transform _fxAnchor = null!;
    [Stored] private ParticleSystem _lightningsVfx = null!;
    [Stored] private ShinyButton _fullButton = null!;
    [Stored] private Text _fullAmountLabel = null!, _fullPriceLabel = null!, _adsRefillAmount = null!, _energyRefillTime = null!;
    /// <summary>The offer for a video. It hangs below the window, which moves up to make room for it.</summary>
    [Stored] private SceneObject _adsRefillContainer = null!;
    [Stored] private Transform _window = null!;
    [Stored] private float _windowYWithVideo;
    [Stored] private BaseButton _adsRefillButton = null!;
    [Stored] private Image[] _currencyImages = [];
    /// <summary>The picture of a full refill.</summary>
    [Stored] private Image _fullPicture = null!;
    /// <summary>The picture of the smaller refill for a video.</summary>
    [Stored] private Image _smallPicture = null!;
    [Stored] private Sprite _fullSprite = null!, _smallSprite = null!;

    private int? _customPrice;
    private bool _isRefilling;

    /// <summary>Raised after every full refill, also after a free one.</summary>
    public static event Action? EnergyHardRefilled;

    public ShinyButton FullButton => _fullButton;

    private static MergeDataManager Board => GameService.CurrentGameContainer.MergeDataManager;
    private static EnergyController Energy => Board.EnergyController;
    private int FullPrice => _customPrice ?? Energy.EnergyPurchasePrice;

    public static void OnHardRefilled() => EnergyHardRefilled.Raise();

    /// <summary>Sets a price for a lesson, until the popup closes. It is called when the popup opens. A refill at this price does not raise the usual
    /// one.</summary>
    public void SetCustomPrice(int price) => _customPrice = price;

    public override void BackPressed()
    {
        if (!_isRefilling)
            base.BackPressed();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _fullButton.Click += () => Refill(ForGems).Forget();
        _adsRefillButton.Click += () => Refill(ForVideo).Forget();
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        foreach (var image in _currencyImages)
            image.Sprite = Energy.EnergyCurrency.Sprite();
        _lightningsVfx.Sprites = [Energy.EnergyCurrency.Sprite()];
        var looks = Energy.EnergyCurrency == Currency.EventEnergy ? AdditionalGridEventDataManager.CurrentContent : null;
        (_fullPicture.Sprite, _smallPicture.Sprite) = (looks?.EnergyHipSprite ?? _fullSprite, looks?.EnergySmallSprite ?? _smallSprite);
        MainTopBar.Get(Currency.Gems)?.DoShow(LayerHelper.Popup).Forget();
        MainTopBar.Get(Energy.EnergyCurrency)?.DoShow(LayerHelper.Popup).Forget();

        var period = Energy.RecoverTime;
        _energyRefillTime.Value = TextLocalization.GetTranslations("Popup/MoreEnergy/Period", period.Seconds == 0 ? Texts.Common.Minutes((int)period.TotalMinutes) : period.ToTimerText());
        _fullAmountLabel.Value = $"+{Energy.MaxEnergy}";
        _fullPriceLabel.Value = FullPrice is > 0 and var price ? $"{price}<s=1.2><q=Gems></s>" : Texts.Common.Free;
        // Without a price list every refill would be free.
        _fullButton.SetVisible(_customPrice is not null || Energy.FreeRecharges > 0 || ConstantsConfig.EnergyPurchasePrices.Length > 0);
        _fullButton.StartPunch(3);
        InitAdsRefill();
        DelayedCall.Run(this, 0.15f, () => _lightningsVfx.Play());
    }

    protected override void OnCloseStart()
    {
        _fullButton.StopPunch();
        _customPrice = null;
        _lightningsVfx.Stop(clear: true);
    }

    private void InitAdsRefill()
    {
        var isOffered = Board.IsEnergyAdsRewardAvailable && Video.IsAvailable();
        _adsRefillContainer.SetActive(isOffered);
        _window.SetLocalPositionY(isOffered ? _windowYWithVideo : 0);
        if (!isOffered)
            return;
        _adsRefillAmount.Value = $"{ConstantsConfig.AdsEnergyRefillAmount}";
        Analytics.TrackRewardedOffer(Video);
    }

    private async Task Refill(Func<Task<bool>> refill)
    {
        if (_isRefilling || ViewState != ViewState.Opened)
            return;
        _isRefilling = true;
        try
        {
            using var input = new BlockerScope(LayerHelper.Popup, true);
            if (await refill())
                Close();
        }
        finally
        {
            _isRefilling = false;
        }
    }

    private async Task<bool> ForGems()
    {
        var price = FullPrice;
        DataFolder.WriteTogether();
        if (!PlayerDataManager.TrySpend(price, Currency.Gems, GamePlacement.EnergyPopup_Purchase, CurrencyBarUpdateType.Apply))
        {
            _fullPriceLabel.Transform.Change(duration: 0.5f);
            Sounds.Merge.board_full.PlaySound();
            PlayerDataManager.OpenNotEnoughPopup(price, Currency.Gems);
            return false;
        }

        // The order matters: while the free refill is still there, the price does not climb.
        if (_customPrice is null)
            Board.EnergyPurchased();
        if (Board.EnergyFreeRecharges > 0)
            Board.SpendFreeEnergyCharge();
        await ApplyEnergyWithEffects(_fxAnchor.Position, Energy.MaxEnergy, GamePlacement.EnergyPopup_Purchase);
        OnHardRefilled();
        return true;
    }

    private async Task<bool> ForVideo()
    {
        if (!await AdsManager.ShowRewardWithMessage(Video, Transform))
            return false;
        DataFolder.WriteTogether();
        Board.EnergyAdsRewardClaimed();
        await ApplyEnergyWithEffects(_adsRefillAmount.Transform.Position, ConstantsConfig.AdsEnergyRefillAmount, GamePlacement.EnergyPopup_Ad);
        return true;
    }

    private static Task ApplyEnergyWithEffects(Vector3 from, int amount, GamePlacement placement)
    {
        PlayerDataManager.Receive(amount, Energy.EnergyCurrency, placement, CurrencyBarUpdateType.None);
        return MainTopBar.Get(Energy.EnergyCurrency)?.ApplyWithEffects(from, LayerHelper.Popup, amount) ?? Task.CompletedTask;
    }
}
