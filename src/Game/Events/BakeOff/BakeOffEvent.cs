/*
 * Plugs the bake-off into the shared live event system by supplying its start action, main page
 * actions, strip entry, analytics, notifications, debug entry and board mechanics. The progress
 * itself stays in MergeChallengeDataManager, whose static members are imported here, and the list
 * properties build new objects on each read.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using static Lumora.Events.MergeChallengeDataManager;

namespace Lumora.Events;

/// <summary>Jean-Paul's Bake-Off.</summary>
public sealed class BakeOffEvent : LiveEvent
{
    public override string Feature => FeatureNames.MergeChallenge;
    public override Action Start => Init;

    public override IEnumerable<IMainPageOpeningAction> Invitations => [new MergeChallengeEventStartAction()];
    public override IEnumerable<IMainPageOpeningAction> Results => [new MergeChallengeEventEndAction()];

    public override IEnumerable<StripEntry> StripEntries => [new MergeChallengeEntry()];

    public override BaseLiveOpsAnalytics Reports => new MergeChallengeAnalytics();
    public override IEnumerable<BaseNotificationScheduler> Notifications =>
        [new MergeChallengeStartNotification(), new MergeChallengeBeforeCompletionNotification(), new MergeChallengeCompletionNotification()];
    public override IEnumerable<DebugEntry> DebugEntries =>
    [
        new("Bake-off: 100 bucks", static () => Count(MergeChallengeConfig.ProgressBarParams.CollectableCurrency, 100),
            static () => $"{CollectedCurrency} of {GetCurrentCheckpointPrice()} until {EventCompletionTime:d}"),
    ];

    public override void RegisterMechanics(GameController board)
    {
        // A board whose settings leave the challenge off gets no mechanic from here, though this
        // method is still called for it.
        if (board.MergeSettings.IsMergeChallengeEnabled)
            board.RegisterMechanic<MergeChallengeMechanics>();
    }
}
