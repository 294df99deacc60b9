/*
 * Connects the butterfly event to the general handling of live events by answering what LiveEvent
 * asks for. It keeps no state of its own. Popups, button and reports are handed out here, while
 * the run is controlled by MergeCatchEventManager and saved by MergeCatchEventDataManager.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Events;

/// <summary>Brad's Butterfly Count.</summary>
public sealed class ButterfliesEvent : LiveEvent
{
    public override string Feature => FeatureNames.MergeCatchEvent;
    public override Action Start => MergeCatchEventManager.Init;

    public override IEnumerable<IMainPageOpeningAction> Invitations => [new MergeCatchEventStartAction()];
    public override IEnumerable<IMainPageOpeningAction> Results => [new MergeCatchEventEndAction()];
    public override void AddButton(EventsPanel panel) => panel.Add<MergeCatchEventButton>(static () => MergeCatchEventManager.IsRunning);

    public override IEnumerable<StripEntry> StripEntries => [new ButterfliesEntry()];

    public override BaseLiveOpsAnalytics Reports => new MergeCatchAnalytics();
    /// <summary>
    /// The ticket entry clears only the saved flag, so trophy road levels that are already marked
    /// as collected stay collected.
    /// </summary>
    public override IEnumerable<DebugEntry> DebugEntries =>
    [
        new("+20 butterflies", static () => MergeCatchEventManager.CountDebug(20), static () => $"{MergeCatchEventManager.CollectedButterflies}"),
        new("No butterfly ticket", MergeCatchEventDataManager.TakeTicketBackDebug, static () => MergeCatchEventManager.HasGoldenTicket ? "bought" : "none"),
    ];
}
