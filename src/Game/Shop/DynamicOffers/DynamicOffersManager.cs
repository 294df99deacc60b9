using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>
/// Brings one dynamic offer at a time, each after a pause. Both count only the time on a board, while the program is not minimised. Nothing is saved.
/// </summary>
public static class DynamicOffersManager
{
    public const string FeatureName = FeatureNames.DynamicOffers;

    private static readonly List<BaseDynamicOffer> Offers = [];
    /// <summary>Counts down the pause before the next offer. Null while there is no pause.</summary>
    private static Timer? _cooldownTimer;
    private static bool _isOnBoard, _isMinimised, _isGenerating, _isOfferViewed;
    private static int _sessionOffersCount;

    public static event Action? NewOfferAvailable, OfferExpired;

    public static BaseDynamicOffer? CurrentOffer { get; private set; }

    private static DynamicOffersGlobalConfig Config => DynamicOffersConfig.GlobalConfig;

    public static void Init() => FeaturesUnlockDataManager.WhenUnlocked(FeatureName, Start);

    /// <summary>Whether that board has a place for the offers. On other boards no offer begins, and none gets older.</summary>
    public static bool IsShownOn(GameContainer board) =>
        board.IsMain || (AdditionalGridEventDataManager.IsCurrent(board.Id) && AdditionalGridEventDataManager.CurrentConfig!.Params.IsDynamicOffersEnabled);

    /// <summary>Makes an offer the current one, with the amount and price that it has. There must be no other.</summary>
    public static void Begin(BaseDynamicOffer offer)
    {
        DropCooldown();
        CurrentOffer = offer;
        offer.TimerElapsed += Expire;
        offer.StartTimer();
        HoldOrRunTimers();
        _sessionOffersCount++;
        NewOfferAvailable.Raise();
    }

    public static void Expire()
    {
        CompleteCurrentOffer();
        StartCooldownUnlessSelling();
    }

    /// <summary>Gives the reward after the player has paid. The offer may have ended while its popup was open.</summary>
    public static async Task ApplyOfferReward(BaseDynamicOffer offer, Transform from)
    {
        DataFolder.WriteTogether();
        if (offer == CurrentOffer)
            CompleteCurrentOffer();
        await offer.ApplyReward(from);
        StartCooldownUnlessSelling();
    }

    private static void Start()
    {
        MainThreadHelper.ApplicationPauseStatusChanged += OnPauseChanged;
        BasePage.OpenComplete += OnPageOpened;
        BasePage.CloseStart += OnPageClosing;
        BasePopup.OpenComplete += OnPopupOpened;
        BasePopup.CloseComplete += OnPopupClosed;
        foreach (var data in DynamicOffersConfig.Datas)
        {
            try
            {
                Offers.Add(DynamicOffersBuilder.GetOffer(data));
            }
            catch (ArgumentException e)
            {
                Log.Warning($"[DynamicOffersManager] \"{data.OfferId}\" is left out: {e.Message}");
            }
        }
        if (BasePage.TopPage is { } page && BasePage.IsOpened(page))
            OnPageOpened(page);
    }

    private static void OnPauseChanged(bool isPaused)
    {
        _isMinimised = isPaused;
        HoldOrRunTimers();
    }

    private static bool IsShownOn(BasePage page) => page is MergePage && IsShownOn(GameService.CurrentGameContainer);

    private static void OnPageOpened(BasePage page)
    {
        if (!IsShownOn(page))
            return;
        _isOnBoard = true;
        HoldOrRunTimers();
        StartCooldownTimer();
    }

    private static void OnPageClosing(BasePage page)
    {
        if (!IsShownOn(page))
            return;
        _isOnBoard = false;
        DropCooldown();
        HoldOrRunTimers();
    }

    private static void OnPopupOpened(BasePopup popup)
    {
        if (popup is not DynamicOffersPopup)
            return;
        _isOfferViewed = true;
        // The popup's offer may have ended while it opened, and the next choice would change the price under the player's eyes.
        DropCooldown();
    }

    private static void OnPopupClosed(BasePopup popup)
    {
        if (popup is DynamicOffersPopup)
            StartCooldownTimer();
    }

    private static void HoldOrRunTimers()
    {
        if (!_isOnBoard || _isMinimised)
        {
            CurrentOffer?.PauseTimer();
            _cooldownTimer?.Pause();
            return;
        }
        CurrentOffer?.UnpauseTimer();
        if (_cooldownTimer is { IsStarted: false, IsElapsed: false })
            _cooldownTimer.Unpause();
    }

    private static void StartCooldownUnlessSelling()
    {
        if (BasePopup.Top is not DynamicOffersPopup)
            StartCooldownTimer();
    }

    private static void StartCooldownTimer()
    {
        if (!_isOnBoard || _isGenerating || CurrentOffer is not null || _sessionOffersCount > Config.MaxOffersPerSession)
            return;
        DropCooldown();
        if (Config.ChainEnabled && _isOfferViewed)
        {
            GenerateNextOffer().Forget();
            return;
        }
        _cooldownTimer = new();
        _cooldownTimer.Elapsed += static () => GenerateNextOffer().Forget();
        _cooldownTimer.StartTimer(TimeSpan.FromSeconds(Config.GlobalCooldown));
        HoldOrRunTimers();
    }

    private static void DropCooldown()
    {
        _cooldownTimer?.Break();
        _cooldownTimer = null;
    }

    /// <summary>Chooses and begins the next offer. After a failure no pause starts until a board opens again.</summary>
    private static async Task GenerateNextOffer()
    {
        DropCooldown();
        (_isGenerating, _isOfferViewed) = (true, false);
        try
        {
            await Task.WhenAll(Offers.Select(static offer => offer.RecalculateData()));
        }
        finally
        {
            _isGenerating = false;
        }

        var candidates = Offers.FindAll(static offer => offer.IsAvailable);
        if (candidates.ElementAtOrDefault(candidates.Select(static offer => offer.Weight).WeightBasedRandomIndex()) is { } chosen)
            Begin(chosen);
        else
            StartCooldownTimer();
    }

    private static void CompleteCurrentOffer()
    {
        if (CurrentOffer is not { } offer)
            return;
        offer.TimerElapsed -= Expire;
        offer.StopTimer();
        CurrentOffer = null;
        OfferExpired.Raise();
    }
}
