using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using static Lumora.Events.SpawnThrowEventManager;

namespace Lumora.Events;

/// <summary>Troy's Hoops, the basketball event.</summary>
public sealed class BasketballEvent : LiveEvent
{
    public override string Feature => FeatureNames.SpawnThrowEvent;
    public override Action Start => Init;

    /// <summary>The action that opens the basketball event's popup at home, at the start of the event and after its end.</summary>
    public override IEnumerable<IMainPageOpeningAction> Invitations => [new SpawnThrowEventOpenAction()];
    public override void AddButton(EventsPanel panel) =>
        panel.Add<SpawnThrowEventButton>(static () => IsRunning && SpawnThrowEventDataManager.IsStartPopupShown && !IsEventFinished);

    public override BaseLiveOpsAnalytics Reports => new SpawnThrowAnalytics();
    public override IEnumerable<DebugEntry> DebugEntries => [new("Basketball: ten balls", static () => CollectDebugBalls(10), static () => $"{CurrentProgress} until {EndTime:d}")];

    public override void RegisterMechanics(GameController board)
    {
        if (board.MergeSettings.IsBasketBallEnabled)
            board.RegisterMechanic<SpawnThrowMechanics>();
    }
}
