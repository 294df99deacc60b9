using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The bake-off on the strip, from its first popup on. After its end it stays for a prize that is still to be taken.</summary>
public sealed class MergeChallengeEntry : StripEntry<MergeChallengeTaskElement>
{
    private static bool IsWanted => MergeChallengeDataManager.IsUnlocked && MergeChallengeDataManager.IsStartScreenShown
        && (MergeChallengeDataManager.IsEventRunning ? !MergeChallengeDataManager.IsAllCheckPointsCollected
            : MergeChallengeDataManager.IsEventCompleted && MergeChallengeDataManager.IsCurrentCheckPointCollectable);

    protected override bool IsOn(MergeSettings settings) => settings.IsMergeChallengeEnabled;

    protected override void Start()
    {
        MergeChallengeDataManager.EventStarted += Renew;
        MergeChallengeDataManager.StartScreenShown += Follow;
        MergeChallengeDataManager.EventFinished += Follow;
        MergeChallengeDataManager.CurrencyChanged += Follow;
        MergeChallengeDataManager.CheckPointCompleted += Follow;
        AtClose(() =>
        {
            MergeChallengeDataManager.EventStarted -= Renew;
            MergeChallengeDataManager.StartScreenShown -= Follow;
            MergeChallengeDataManager.EventFinished -= Follow;
            MergeChallengeDataManager.CurrencyChanged -= Follow;
            MergeChallengeDataManager.CheckPointCompleted -= Follow;
        });
        Follow();
    }

    // The card still shows the last one.
    private void Renew()
    {
        Go();
        Follow();
    }

    private void Follow()
    {
        // It leaves when its last prize has flown.
        if (View is { IsPaying: true })
            return;
        if (!IsWanted)
        {
            Go();
        }
        else if (View == null)
        {
            var card = MergePool.Get<MergeChallengeTaskElement>(MergeChallengeTaskElement.PoolKey)!;
            card.Init();
            card.Paid += Follow;
            Come(card);
        }
    }
}
