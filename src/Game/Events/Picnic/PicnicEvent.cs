/*
 * Describes the picnic to the live event system by overriding the members of LiveEvent: popups,
 * button, strip entries, reports, debug entries and board mechanics. The state behind them is held
 * by AdditionalGridEventDataManager. The popup actions, strip entries and reports are created anew
 * on each read, so they should not be compared by reference.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using static Lumora.Events.AdditionalGridEventDataManager;

namespace Lumora.Events;

/// <summary>Baron's Beach Picnic, the event with its own board.</summary>
public sealed class PicnicEvent : LiveEvent
{
    public override string Feature => FeatureNames.ThematicEventField;
    public override Action Start => Init;

    public override IEnumerable<IMainPageOpeningAction> Invitations => [new AdditionalGridEventStartAction(), new AdditionalGridEventInfoAction()];
    public override IEnumerable<IMainPageOpeningAction> Results => [new AdditionalGridEventFinishAction()];
    /// <summary>
    /// The condition is passed as a delegate, so it can be evaluated again after the button is
    /// added.
    /// </summary>
    public override void AddButton(EventsPanel panel) => panel.Add<AdditionalGridEventButton>(static () => IsEventRunning && IsStartScreenSeen);

    public override IEnumerable<StripEntry> StripEntries => [new SecondFieldEntry(), new SwitchFieldEntry()];

    public override BaseLiveOpsAnalytics Reports => new AdditionalGridAnalytics();
    public override IEnumerable<DebugEntry> DebugEntries =>
    [
        new("Take the picnic's ticket back", TakeTicketBack),
        new("End the picnic", End, static () => $"{EventCompletionDate:d}"),
    ];

    public override void RegisterMechanics(GameController board)
    {
        // The main board never gets level covers.
        if (!board.IsMainBoard)
            board.RegisterMechanic<PlayerLevelLockMechanics>();
    }
}
