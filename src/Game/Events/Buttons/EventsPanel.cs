using Lumora.Data;

namespace Lumora.Events;

/// <summary>Says which live events have a button on the main page, and hands it to the column there.</summary>
public sealed class EventsPanel : Element
{
    private sealed record EventKind(Func<bool> IsOn, Action Add, Action Remove)
    {
        public bool IsHere;
    }

    [Stored] private HomeColumn _column = null!;

    private EventKind[] _kinds = [];

    public void SetAlignment(AlignmentVertical alignment) => _column.SetAlignment(alignment);

    /// <summary>From here on buttons come and go with their events.</summary>
    public void Initialization()
    {
        DeInitialization();
        var hasCup = FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.ChampionsCupEventBadge);
        _kinds =
        [
            Kind<MergeCatchEventButton>(static () => MergeCatchEventManager.IsRunning, static () => MergeCatchEventManager.TimeLeft),
            Kind<SpawnThrowEventButton>(
                static () => SpawnThrowEventManager.IsRunning && SpawnThrowEventDataManager.IsStartPopupShown && !SpawnThrowEventManager.IsEventFinished,
                static () => SpawnThrowEventManager.Timer?.TimeLeft),
            Kind<AdditionalGridEventButton>(
                static () => AdditionalGridEventDataManager.IsEventRunning && AdditionalGridEventDataManager.IsStartScreenSeen,
                static () => AdditionalGridEventDataManager.TimeLeft),
            Kind<CurrencyFarmingEventButton>(
                static () => CurrencyFarmingEventDataManager.IsEventRunning && CurrencyFarmingEventDataManager.IsStartScreenSeen,
                static () => CurrencyFarmingEventDataManager.TimeLeft),
            Kind<ChampionsCupEventButton>(() => hasCup, static () => ChampionsCupEventManager.Timer?.TimeLeft, static cup =>
            {
                cup.SetData(ChampionsCupEventManager.Timer);
                return Task.CompletedTask;
            }),
        ];
        OnUpdate();
    }

    public void DeInitialization()
    {
        _kinds = [];
        _column.Clear(this);
    }

    protected override void OnUpdate()
    {
        foreach (var kind in _kinds)
            if (kind.IsOn() != kind.IsHere)
                ((kind.IsHere = !kind.IsHere) ? kind.Add : kind.Remove)();
    }

    private EventKind Kind<T>(Func<bool> isOn, Func<TimeSpan?> timeLeft) where T : EventContentButton =>
        Kind<T>(isOn, timeLeft, static button => button.SetData());

    private EventKind Kind<T>(Func<bool> isOn, Func<TimeSpan?> timeLeft, Func<T, Task> bind) where T : ListElement, IHomeButton => new(
        isOn,
        () => _column.Add(this, new(HomeRank.Kind.Event, timeLeft() is { Ticks: > 0 } left ? left : null), isOn, bind).Forget(),
        () => _column.Remove<T>(animated: true).Forget());
}
