using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Puts the bake-off's card on the order strip once the player has seen the event begin. After the end it stays while there is a prize to take.
/// </summary>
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

    // A card that is on the strip still shows the last run.
    private void Renew()
    {
        Go();
        Follow();
    }

    private void Follow()
    {
        // While a prize is flying the card stays. It raises Paid afterwards, which calls this method again.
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
