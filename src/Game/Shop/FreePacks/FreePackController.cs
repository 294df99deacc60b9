using Lumora.Data;

namespace Lumora.Shop;

/// <summary>
/// One free pack through the day: free once, then for a few videos with a pause after each, then nothing until
/// midnight. Days are those of the local calendar; pauses follow UTC.
/// </summary>
public sealed class FreePackController
{
    /// <summary>A timer may end a trifle early.</summary>
    private static readonly TimeSpan Trifle = TimeSpan.FromMilliseconds(1);

    private readonly FreePacksManager.FreePackData _data;
    /// <summary>When the timer began.</summary>
    private bool _wasNewDay;

    internal FreePackController(FreePacksManager.FreePackData data, IRewardSlotsParams product, bool isFlow)
    {
        (_data, Product, IsFlow) = (data, product, isFlow);
        Timer.Tick += OnTick;
        Timer.Elapsed += StartNewTimer;
    }

    /// <summary>With the product's id: nothing can be taken for a while, or something can again.</summary>
    public static event Action<string>? TimerStarted, TimerElapsed;
    public static event Action<string, TimeSpan>? ResetTimerTick;

    public IRewardSlotsParams Product { get; internal set; }
    /// <summary>It serves the flow popup, which has only the videos.</summary>
    public bool IsFlow { get; internal set; }
    public Timer Timer { get; } = new();

    public bool IsFreeAvailable => !IsFlow && IsNewDay;
    public bool IsAdsAvailable => _data.AdsLeft > 0;
    public bool IsOnCooldown => !IsFreeAvailable && (!IsAdsAvailable || _data.NextAdOpenTime > _data.LastAdOpenTime);
    public TimeSpan TimeLeft => Timer.TimeLeft;

    private bool IsNewDay => _data.LastFreeOpenTime.Date < Clock.Now.Date;

    /// <summary>The reward that is on offer now has been taken.</summary>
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
            // Never backwards: a video under a clock that was set back would bring today's videos again.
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
        // With the shop open she has flown into another day.
        if (IsNewDay != _wasNewDay && left > TimeSpan.Zero)
            StartNewTimer();
        else
            ResetTimerTick?.Invoke(Product.Id, left);
    }

    // By the day of the last video, not by the free reward: that may lie untouched while the flow popup uses the videos.
    private void RenewAds()
    {
        var midnight = Clock.UtcNow - Clock.Now.TimeOfDay;
        if (_data.NextAdOpenTime < midnight + Product.AdTimer)
            _data.AdsLeft = Product.DailyAdRewardsCount;
    }
}
