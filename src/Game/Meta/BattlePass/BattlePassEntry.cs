using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>The club's entry on the order strip while a season runs. It also shows the progress of quests over the board.</summary>
public sealed class BattlePassEntry : StripEntry<BattlePassListElement>
{
    private BattlePassMergeNotifiersPanel? _notifier;

    protected override bool IsOn(MergeSettings settings) => settings.IsBattlePassEnabled;

    protected override void Start()
    {
        if ((BattlePassDataManager.IsFeatureAvailable || BattlePassDataManager.IsTicketPurchased)
            && BattlePassDataManager.InProgress && TutorialController.IsStepCompleted(TutorialId.BattlePass))
            Show().Forget();
    }

    private async Task Show()
    {
        var entry = MergePool.Get<BattlePassListElement>(BattlePassListElement.PoolKey)!;
        var inUse = entry.Alive;
        BattlePassDataManager.Finished += OnFinished;
        inUse.Register(() => BattlePassDataManager.Finished -= OnFinished);
        AtClose(ReleaseNotifier);
        entry.Init();
        Come(entry);

        var panel = await AddressableRecycler.Get<BattlePassMergeNotifiersPanel>(BattlePassMergeNotifiersPanel.Key);
        if (panel == null || inUse.IsCancellationRequested)
        {
            AddressableRecycler.Release(panel);
            return;
        }
        // The panel does not lie below the board, which moves and shrinks with the screen's shape.
        (_notifier = panel).Init(Game.Object.GetInParents<BasePage>() is { } page ? page.Transform : Game.Transform);
        BattlePassDataManager.TaskDataUpdated += panel.Show;
        inUse.Register(() => BattlePassDataManager.TaskDataUpdated -= panel.Show);
    }

    private void OnFinished()
    {
        Go();
        ReleaseNotifier();
    }

    private void ReleaseNotifier()
    {
        AddressableRecycler.Release(_notifier);
        _notifier = null;
    }
}
