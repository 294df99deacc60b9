using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>
/// The energy of one board. Below the maximum one unit comes back each period, also while the game is closed. Rewards may lift it above the maximum.
/// Maximum and period are read once, when the board is built.
/// </summary>
public sealed class EnergyController
{
    public const TutorialId TutorialIdDependency = TutorialId.Gems;

    private const int DefaultMaxEnergy = 100, DefaultRecoverTime = 60;
    private static readonly TimeSpan WaitAfterReset = TimeSpan.FromSeconds(5);

    private readonly GameContainer _gameContainer;
    private readonly Timer _timer = new();
    private readonly TimeSpan _recoverTime;
    private bool _isStopped;

    public EnergyController(GameContainer gameContainer, MergeDataManager dataManager)
    {
        _gameContainer = gameContainer;
        DataManager = dataManager;
        if (Config.MaxEnergy <= 0 || Config.EnergyRecoverTime <= 0)
            Log.Error($"[Energy] The board {gameContainer.Id} has a maximum of {Config.MaxEnergy} and a period of {Config.EnergyRecoverTime} s; the defaults stand in");
        EnergyCurrency = Config.EnergyCurrency != Currency.Unknown ? Config.EnergyCurrency : gameContainer.IsMain ? Currency.Energy : Currency.EventEnergy;
        MaxEnergy = (Config.MaxEnergy > 0 ? Config.MaxEnergy : DefaultMaxEnergy) + dataManager.EnergyScaleBonus;
        var period = Config.EnergyRecoverTime > 0 ? Config.EnergyRecoverTime : DefaultRecoverTime;
        _recoverTime = TimeSpan.FromSeconds(Math.Max(1, (int)((1 - dataManager.EnergyRechargeBonus) * period)));

        _timer.Tick += OnTimerTick;
        MainThreadHelper.ApplicationFocusChanged += OnApplicationFocusChanged;
        MainThreadHelper.ApplicationPauseStatusChanged += OnApplicationPauseChanged;
    }

    /// <summary>Raised when the energy of any board has gone down.</summary>
    public static event Action? EnergySpentStatic;
    /// <summary>Raised when time or a higher maximum has brought energy to any board. PlayerDataManager does not report this income.</summary>
    public static event Action<CurrencyTransactionInfo>? EnergyRecovered;

    /// <summary>Raised every second of the countdown, with the time until the next unit in whole seconds.</summary>
    public event Action<TimeSpan>? TimerChange;
    /// <summary>Raised when the energy bar has to show a new amount.</summary>
    public event Action? ValueChanged;
    public event Action? EnergySpent;

    /// <summary>The present time in UTC, in whole seconds.</summary>
    public static DateTime Now => Whole(Clock.UtcNow);

    public MergeDataManager DataManager { get; }
    public EnergyConfig Config => _gameContainer.EnergyConfig;
    public Currency EnergyCurrency { get; }
    public int MaxEnergy { get; set; }
    public TimeSpan RecoverTime => _recoverTime;
    public int Amount => DataManager.EnergyAmount;
    public bool HasEnergy => Amount > 0;
    public DateTime RecoverDateTime => Whole(DataManager.RecoverDateTime);
    public bool CanBePurchased => TutorialController.IsStepCompleted(TutorialIdDependency);
    public long FreeRecharges => DataManager.EnergyFreeRecharges;

    /// <summary>The price of a refill in gems. Reading it lowers and saves a raised price whose time has passed.</summary>
    public int EnergyPurchasePrice
    {
        get
        {
            if (FreeRecharges > 0)
                return 0;
            if (Clock.Now >= DataManager.EnergyPurchasePriceResetTime)
                DataManager.ResetEnergyPurchaseData();
            return ConstantsConfig.EnergyPurchasePrices.ElementAtOrDefault(DataManager.EnergyPurchaseStep);
        }
    }

    private bool IsFull => Amount >= MaxEnergy;

    public void Init() => RecoverEnergy();

    /// <summary>Adds all energy that the time since the last call has brought, and starts the countdown to the next unit.</summary>
    public void RecoverEnergy()
    {
        _timer.Break();
        if (IsFull)
            return;

        var (now, due) = (Now, RecoverDateTime);
        if (due - now > _recoverTime)
        {
            // Either the clock was set back, or the maximum was raised while the energy was full.
            SetEnergy(Amount, now + _recoverTime);
        }
        else if (due < now)
        {
            var count = (int)Math.Min((now - due).Ticks / _recoverTime.Ticks + 1, MaxEnergy - Amount);
            OnEnergyRecovered(Amount + count, due + count * _recoverTime, GamePlacement.EnergyController_Initialization);
        }
        RunTimer();
    }

    /// <summary>Spends one unit, even when there is none. Check <see cref="HasEnergy"/> first.</summary>
    public void SpendEnergy()
    {
        PlayerDataManager.SpendEnergy(1);
        RestoreEnergy(-1, overCap: true);
    }

    /// <param name="amount">The energy to add. It may be negative.</param>
    /// <param name="overCap">Whether the total may stay above the maximum.</param>
    public void RestoreEnergy(int amount, bool overCap, bool updateBar = true)
    {
        var total = Amount + amount;
        if (total >= MaxEnergy)
            SetEnergy(overCap ? total : MaxEnergy, DateTime.MaxValue, updateBar);
        else if (IsFull)
            SetEnergy(total, Now + _recoverTime);
        else
            SetEnergy(total, DataManager.RecoverDateTime, updateBar);
        RunTimer();
    }

    /// <summary>Sets the energy to an amount. The next unit then comes in a few seconds.</summary>
    public void Set(int amount, bool updateBar = true)
    {
        RestoreEnergy(amount - Amount, overCap: true);
        ResetTimer();
        if (updateBar)
            MainTopBar.CatchUp(EnergyCurrency);
    }

    public void ResetTimer()
    {
        _timer.Break();
        SetEnergy(Amount, IsFull ? DateTime.MaxValue : Now + (WaitAfterReset < _recoverTime ? WaitAfterReset : _recoverTime));
        RunTimer();
    }

    /// <summary>Sets the energy with which a new player starts. It counts as neither earned nor spent.</summary>
    public void SetInitialEnergy()
    {
        _timer.Break();
        DataManager.SetEnergy(Config.InitialEnergyAmount, Config.InitialEnergyAmount < MaxEnergy ? Now + _recoverTime : DateTime.MaxValue);
        RunTimer();
    }

    /// <summary>Raises the maximum by a bonus, and the energy with it. Bonuses do not add up: the highest one holds.</summary>
    public void ApplyScaleBonus(int scaleBonus)
    {
        var raise = scaleBonus - DataManager.EnergyScaleBonus;
        if (raise <= 0)
            return;
        var before = Amount;
        MaxEnergy += raise;
        RestoreEnergy(raise, overCap: MaxEnergy < Amount);
        DataManager.ApplyEnergyScaleBonus(scaleBonus);
        EnergyRecovered.Raise(new(Amount - before, before, Amount, EnergyCurrency, GamePlacement.BattlePassPurchaseMessageBox));
    }

    /// <summary>Stops the energy for good, because its board has been replaced.</summary>
    internal void Stop()
    {
        _isStopped = true;
        _timer.Break();
        MainThreadHelper.ApplicationFocusChanged -= OnApplicationFocusChanged;
        MainThreadHelper.ApplicationPauseStatusChanged -= OnApplicationPauseChanged;
    }

    private static DateTime Whole(DateTime time) => time.AddTicks(-(time.Ticks % TimeSpan.TicksPerSecond));

    private void SetEnergy(int amount, DateTime recoverDateTime, bool updateBar = true)
    {
        var isSpent = amount < Amount;
        if (amount >= MaxEnergy)
            _timer.Break();
        DataManager.SetEnergy(amount, recoverDateTime);
        if (updateBar)
            ValueChanged.Raise();
        if (!isSpent)
            return;
        AnalyticsDataManager.TrackSpentEnergy();
        EnergySpent.Raise();
        EnergySpentStatic.Raise();
    }

    private void OnEnergyRecovered(int newAmount, DateTime recoverTime, GamePlacement placement)
    {
        var before = Amount;
        SetEnergy(newAmount, newAmount < MaxEnergy ? recoverTime : DateTime.MaxValue);
        EnergyRecovered.Raise(new(newAmount - before, before, newAmount, EnergyCurrency, placement));
        MainTopBar.CatchUp(EnergyCurrency);
    }

    private void RunTimer()
    {
        if (_timer.IsStarted || IsFull || _isStopped)
            return;
        var left = RecoverDateTime - Now;
        if (left < TimeSpan.Zero || left > _recoverTime)
            RecoverEnergy();
        else
            _timer.StartTimer(left);
    }

    private void OnTimerTick(TimeSpan timeLeft)
    {
        var shown = TimeSpan.FromSeconds(Math.Round(timeLeft.TotalSeconds, MidpointRounding.AwayFromZero));
        if (shown > _recoverTime)
        {
            RecoverEnergy();
            return;
        }
        TimerChange.Raise(shown);
        if (timeLeft > TimeSpan.Zero || IsFull)
            return;

        // A countdown without length ticks while it is being started, and would end a second time.
        _timer.Break();
        OnEnergyRecovered(Amount + 1, Now + _recoverTime, GamePlacement.EnergyController_Timer);
        RunTimer();
    }

    // A window without the focus may still be in view, so its countdown goes on.
    private void OnApplicationFocusChanged(bool hasFocus)
    {
        if (hasFocus)
            RecoverEnergy();
    }

    private void OnApplicationPauseChanged(bool isPaused)
    {
        if (isPaused)
            _timer.Break();
        else
            RecoverEnergy();
    }
}
