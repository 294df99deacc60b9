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
            Kind<MergeCatchEventButton>(static () => MergeCatchEventManager.IsRunning, static () => MergeCatchEventManager.Timer, static button => button.SetData()),
            Kind<SpawnThrowEventButton>(static () => SpawnThrowEventManager.IsRunning && SpawnThrowEventDataManager.IsStartPopupShown && !SpawnThrowEventManager.IsEventFinished, static () => SpawnThrowEventManager.Timer, static button => button.SetData()),
            Kind<CurrencyFarmingEventButton>(static () => CurrencyFarmingEventDataManager.IsEventRunning && CurrencyFarmingEventDataManager.IsStartScreenSeen, static () => CurrencyFarmingEventDataManager.Timer, static button => button.SetData()),
            Kind<ChampionsCupEventButton>(() => hasCup, static () => ChampionsCupEventManager.Timer, static button => button.SetData(ChampionsCupEventManager.Timer)),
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

    private EventKind Kind<T>(Func<bool> isOn, Func<Timer?> timer, Action<T> bind) where T : ListElement, IHomeButton => Kind<T>(isOn, timer, button =>
    {
        bind(button);
        return Task.CompletedTask;
    });

    private EventKind Kind<T>(Func<bool> isOn, Func<Timer?> timer, Func<T, Task> bind) where T : ListElement, IHomeButton => new(isOn,
        () => _column.Add(this, new(HomeRank.Kind.Event, timer() is { IsStarted: true } left ? left.TimeLeft : null), isOn, bind).Forget(),
        () => _column.Remove<T>(animated: true).Forget());
}
