using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>A small offer that stands beside the orders for a while. One object serves all its turns of a run.</summary>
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

    /// <summary>Amount, price and weight, for the player as she is now.</summary>
    public abstract Task RecalculateData();
    /// <summary>The reward is credited inside the call. The task only gives its flight the time.</summary>
    public abstract Task ApplyReward(Transform from);

    public void StartTimer() => _timer.StartTimer(TimeSpan.FromSeconds(Duration));
    public void PauseTimer() => _timer.Pause();

    public void UnpauseTimer()
    {
        if (!_timer.IsStarted && !_timer.IsElapsed)
            _timer.Unpause();
    }

    /// <summary>Its rest begins.</summary>
    public void StopTimer()
    {
        _lastCompleteTime = Clock.Now;
        _timer.Break();
    }

    protected int WeightIf(bool isNeeded) => isNeeded ? data.ModifiedWeight : data.DefaultWeight;
}
