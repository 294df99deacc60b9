using Lumora.Data;

namespace Lumora.Shop;

/// <summary>
/// Counts one free pack through the day: free once, then for a few videos with a pause after each, then not until midnight. Days are those of the
/// local calendar, and pauses follow UTC.
/// </summary>
public sealed class FreePackController
{
    /// <summary>A little time added to pauses, because a timer may end slightly too early.</summary>
    private static readonly TimeSpan Trifle = TimeSpan.FromMilliseconds(1);

    private readonly FreePacksManager.FreePackData _data;
    /// <summary>Whether the day's free reward had not been taken yet when the timer began.</summary>
    private bool _wasNewDay;

    internal FreePackController(FreePacksManager.FreePackData data, IRewardSlotsParams product, bool isFlow)
    {
        (_data, Product, IsFlow) = (data, product, isFlow);
        Timer.Tick += OnTick;
        Timer.Elapsed += StartNewTimer;
    }

    /// <summary>Raised with the product's id when its free pack can no longer be taken for a while.</summary>
    public static event Action<string>? TimerStarted;
    /// <summary>Raised with the product's id when its free pack can be taken again.</summary>
    public static event Action<string>? TimerElapsed;
    public static event Action<string, TimeSpan>? ResetTimerTick;

    public IRewardSlotsParams Product { get; internal set; }
    /// <summary>Whether the controller serves the flow popup, which offers only the videos.</summary>
    public bool IsFlow { get; internal set; }
    public Timer Timer { get; } = new();

    public bool IsFreeAvailable => !IsFlow && IsNewDay;
    public bool IsAdsAvailable => _data.AdsLeft > 0;
    public bool IsOnCooldown => !IsFreeAvailable && (!IsAdsAvailable || _data.NextAdOpenTime > _data.LastAdOpenTime);
    public TimeSpan TimeLeft => Timer.TimeLeft;

    private bool IsNewDay => _data.LastFreeOpenTime.Date < Clock.Now.Date;

    /// <summary>Counts the reward that is on offer now as taken.</summary>
    public void OnRewardCollected()
    {
        var now = Clock.UtcNow;
        RenewAds();
        if (IsFreeAvailable)
        {
            _data.LastFreeOpenTime = Clock.Now;
            if (_data.NextAdOpenTime < now)
                _data.NextAdOpenTime = now;
        }
        else
        {
            // The time never goes backwards: a video under a clock that was set back would bring today's videos again.
            var from = now > _data.NextAdOpenTime ? now : _data.NextAdOpenTime;
            (_data.LastAdOpenTime, _data.NextAdOpenTime) = (from, from + Product.AdTimer);
            _data.AdsLeft--;
        }
        FreePacksManager.SaveData();
        StartNewTimer();
    }

    public void Dispose() => Timer.Break();

    internal void StartNewTimer()
    {
        if (SavedMoments.Believed($"{Product.Id} free", _data.LastFreeOpenTime, Clock.Now) == DateTime.MinValue)
            _data.LastFreeOpenTime = DateTime.MinValue;
        if (SavedMoments.Believed($"{Product.Id} video", _data.NextAdOpenTime, Clock.UtcNow + Product.AdTimer) == DateTime.MinValue)
            (_data.LastAdOpenTime, _data.NextAdOpenTime) = (DateTime.MinValue, DateTime.MinValue);
        var before = (_data.AdsLeft, _data.LastAdOpenTime);
        var pause = _data.NextAdOpenTime - Clock.UtcNow;
        var isPausing = IsAdsAvailable && pause > TimeSpan.Zero;
        RenewAds();
        var isOpen = !isPausing && (IsFreeAvailable || IsAdsAvailable);
        if (isOpen)
            _data.LastAdOpenTime = _data.NextAdOpenTime;

        _wasNewDay = IsNewDay;
        Timer.Break();
        Timer.StartTimer(isPausing ? pause + Trifle : LocalTime.Until(Clock.Now.Date.AddDays(1)));
        if (before != (_data.AdsLeft, _data.LastAdOpenTime))
            FreePacksManager.SaveData();
        (isOpen ? TimerElapsed : TimerStarted).Raise(Product.Id);
    }

    private void OnTick(TimeSpan left)
    {
        // The local date has changed with the shop open, as on a flight to another time zone.
        if (IsNewDay != _wasNewDay && left > TimeSpan.Zero)
            StartNewTimer();
        else
            ResetTimerTick?.Invoke(Product.Id, left);
    }

    // The videos are renewed by the day of the last video, not by the free reward, which may lie untouched while the flow popup uses the videos.
    private void RenewAds()
    {
        var midnight = Clock.UtcNow - Clock.Now.TimeOfDay;
        if (_data.NextAdOpenTime < midnight + Product.AdTimer)
            _data.AdsLeft = Product.DailyAdRewardsCount;
    }
}
