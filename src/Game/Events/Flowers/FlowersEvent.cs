/*
 * Connects the flower event to the launch, home, the boards, the reports and the debug entries by
 * overriding the members of LiveEvent. It holds no state: Init, IsEventRunning, ApplyCurrency and
 * the other bare names come from CurrencyFarmingEventDataManager through the static import.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using static Lumora.Events.CurrencyFarmingEventDataManager;

namespace Lumora.Events;

/// <summary>Luz's Window Boxes, the flower event.</summary>
public sealed class FlowersEvent : LiveEvent
{
    public override string Feature => FeatureNames.CurrencyFarmingEvent;
    public override Action Start => Init;

    public override IEnumerable<IMainPageOpeningAction> Invitations => [new CurrencyFarmingEventStartOpenAction()];
    public override IEnumerable<IMainPageOpeningAction> Results => [new CurrencyFarmingEventFinishOpenAction()];
    /// <summary>
    /// Passed as a function, so the panel can ask again later. The button needs the same two
    /// conditions as the drops in CurrencyFarmingMechanics.
    /// </summary>
    public override void AddButton(EventsPanel panel) => panel.Add<CurrencyFarmingEventButton>(static () => IsEventRunning && IsStartScreenSeen);

    public override IEnumerable<StripEntry> StripEntries => [new CurrencyFarmingEntry()];

    public override BaseLiveOpsAnalytics Reports => new CurrencyFarmingEventAnalytics();
    public override IEnumerable<DebugEntry> DebugEntries =>
    [
        new("Window boxes: ten flowers", static () => ApplyCurrency(10), static () => $"{CurrentCurrency} of {NextCheckpoint?.CurrencyAmount} until {EventCompletionDate:d}"),
    ];

    public override void RegisterMechanics(GameController board)
    {
        if (board.MergeSettings.IsCurrencyFarmingEventEnabled)
            board.RegisterMechanic<CurrencyFarmingMechanics>();
    }
}
