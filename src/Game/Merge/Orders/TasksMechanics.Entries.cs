using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Merge;

// What stands beside the orders. Each entry is a class in its feature's folder; here is only what they share.
public sealed partial class TasksMechanics
{
    private StripEntry[] _entries = [];
    private int _runningFlows;

    /// <summary>The invitations beside the strip. None while the page is closed.</summary>
    public MetaMergeNotificationViewsHandler? NotificationViewsHandler { get; private set; }
    public MergeSettings MergeSettings => Game.MergeSettings;

    public VerticalLayoutTaskListElement? VerticalLayoutTaskListElement => TaskList.Items.OfType<VerticalLayoutTaskListElement>().FirstOrDefault();
    public DailyChallengeTaskSlot? DailyChallengeTaskSlot => ViewOf<DailyChallengeTaskSlot>();
    public MergeCatchEventTaskSlot? MergeCatchEventTaskSlot => VerticalLayoutTaskListElement?.GetElement<MergeCatchEventTaskSlot>();
    public MergeChallengeTaskElement? MergeChallengeTaskElement => ViewOf<MergeChallengeTaskElement>();
    /// <summary>Also while it loads.</summary>
    public CurrencyFarmingEventTaskElement? CurrencyFarmingEventTaskElement => ViewOf<CurrencyFarmingEventTaskElement>();
    public MissionsTaskElement? MissionsTaskElement => ViewOf<MissionsTaskElement>();
    /// <summary>The second field's entry is in the strip.</summary>
    public bool IsAdditionalGridElementInited => ViewOf<AdditionalGridEventTaskElement>() is { IsInited: true };
    /// <summary>Where the pass's points fly to, while it has its entry.</summary>
    public BattlePassPointBar? GetBattlePassBar() => ViewOf<BattlePassListElement>()?.CurrencyBar;

    /// <summary>What one of the entries shows, also while it loads.</summary>
    public T? ViewOf<T>() where T : ListElement
    {
        foreach (var entry in _entries)
            if (entry.View is T view)
                return view;
        return null;
    }

    /// <summary>Behind all of its rank and above.</summary>
    public int GetElementIndex(float visibilityLevel) =>
        TaskList.Items.TakeWhile(entry => ((ITaskVisibilityLevel)entry).VisibilityLevel >= visibilityLevel).Count();

    /// <summary>The others make room also while the strip is held still, or it would stand on one of them.</summary>
    public void InsertEntry(ListElement entry)
    {
        TaskList.Insert(GetElementIndex(((ITaskVisibilityLevel)entry).VisibilityLevel), entry, recalculatePositions: !Game.IsGameStarted);
        if (Game.IsGameStarted)
            TaskList.MovePositions(withAnimation: true, swapped: false).Forget();
        RequestUpdate();
    }

    /// <summary>Ends as cancelled when the page closes first.</summary>
    public async Task DismissCard(BaseTaskListElement card)
    {
        await card.Hide(() => TaskList.CloseGap(card)).Completed(Game.WhileOpen);
        TaskList.Remove(card, move: false);
    }

    /// <summary>Neither the strip nor the player moves until the flow has ended, in whatever way.</summary>
    public async Task HoldStill(Func<CancellationToken, Task> flow)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        _runningFlows++;
        try
        {
            await flow(Game.WhileOpen);
        }
        finally
        {
            _runningFlows--;
            RequestUpdate();
        }
    }

    public void TellOrdersChanged(bool onInit)
    {
        if (!_isFilled)
            return;
        foreach (var entry in _entries)
            entry.OnOrdersChanged(onInit);
    }

    private void InitEntries()
    {
        (NotificationViewsHandler = new()).OnGridInited(Game);
        InitRewardBlock();
        _entries = StripEntries.Create();
        foreach (var entry in _entries)
            entry.Open(this, Game);
        TellOrdersChanged(onInit: true);
    }

    private void ForgetEntries()
    {
        NotificationViewsHandler?.OnPageCloseComplete();
        NotificationViewsHandler = null;
        foreach (var entry in _entries)
            entry.Close();
        _entries = [];
    }
}
