using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>A small offer that stands beside the orders for a while. The same object is used each time that it comes.</summary>
public abstract class BaseDynamicOffer(DynamicOfferData data)
{
    private readonly Timer _timer = new();
    private DateTime _lastCompleteTime = DateTime.MinValue;

    public event Action? TimerElapsed { add => _timer.Elapsed += value; remove => _timer.Elapsed -= value; }
    public event Action<TimeSpan>? TimerTicked { add => _timer.Tick += value; remove => _timer.Tick -= value; }

    public DynamicOfferData Data => data;
    public TimeSpan TimeLeft => _timer.TimeLeft;
    public int Duration => data.Duration;

    public int RewardCount { get; protected set; }
    public int GemsPrice { get; protected set; }
    public int Weight { get; protected set; }
    public abstract RewardAdsPlacement AdsPlacement { get; }
    public abstract GamePlacement GamePlacement { get; }
    public virtual string RewardCountPrefix => "x";

    public virtual bool IsAvailable => GemsPrice > 0 && RewardCount > 0 && (Clock.Now - _lastCompleteTime).TotalSeconds > data.Cooldown;
    public bool IsAdAvailable => GemsPrice <= DynamicOffersConfig.GlobalConfig.ADUnlockLimit;

    protected static GameContainer GameContainer => GameService.CurrentGameContainer;

    /// <summary>Calculates amount, price and weight for the player's present state.</summary>
    public abstract Task RecalculateData();
    /// <summary>Credits the reward at once. The task ends when its flight has ended.</summary>
    public abstract Task ApplyReward(Transform from);

    public void StartTimer() => _timer.StartTimer(TimeSpan.FromSeconds(Duration));
    public void PauseTimer() => _timer.Pause();

    public void UnpauseTimer()
    {
        if (!_timer.IsStarted && !_timer.IsElapsed)
            _timer.Unpause();
    }

    /// <summary>Ends the offer. The time in which it does not come again begins.</summary>
    public void StopTimer()
    {
        _lastCompleteTime = Clock.Now;
        _timer.Break();
    }

    protected int WeightIf(bool isNeeded) => isNeeded ? data.ModifiedWeight : data.DefaultWeight;
}
