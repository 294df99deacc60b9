using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Merge;

// The entries beside the orders. Each is a class in its feature's folder, and this file has only what they share.
public sealed partial class TasksMechanics
{
    private StripEntry[] _entries = [];
    private int _runningFlows;

    /// <summary>Handles the invitations beside the strip. Null while the page is closed.</summary>
    public MetaMergeNotificationViewsHandler? NotificationViewsHandler { get; private set; }
    public MergeSettings MergeSettings => Game.MergeSettings;

    public VerticalLayoutTaskListElement? VerticalLayoutTaskListElement => TaskList.Items.OfType<VerticalLayoutTaskListElement>().FirstOrDefault();
    public DailyChallengeTaskSlot? DailyChallengeTaskSlot => ViewOf<DailyChallengeTaskSlot>();
    public MergeCatchEventTaskSlot? MergeCatchEventTaskSlot => VerticalLayoutTaskListElement?.GetElement<MergeCatchEventTaskSlot>();
    public MergeChallengeTaskElement? MergeChallengeTaskElement => ViewOf<MergeChallengeTaskElement>();
    /// <summary>The entry of the flowers event. It is also there while its look is loading.</summary>
    public CurrencyFarmingEventTaskElement? CurrencyFarmingEventTaskElement => ViewOf<CurrencyFarmingEventTaskElement>();
    public MissionsTaskElement? MissionsTaskElement => ViewOf<MissionsTaskElement>();
    /// <summary>Whether the entry of the event with a second board is on the strip.</summary>
    public bool IsAdditionalGridElementInited => ViewOf<AdditionalGridEventTaskElement>() is { IsInited: true };
    /// <summary>Returns the bar to which the club's points fly, or null while the club has no entry.</summary>
    public BattlePassPointBar? GetBattlePassBar() => ViewOf<BattlePassListElement>()?.CurrencyBar;

    /// <summary>Returns the view of this class that an entry shows or is loading, or null.</summary>
    public T? ViewOf<T>() where T : ListElement
    {
        foreach (var entry in _entries)
            if (entry.View is T view)
                return view;
        return null;
    }

    /// <summary>Returns the place in the row for this rank, which is behind all entries of the same or a higher rank.</summary>
    public int GetElementIndex(float visibilityLevel) =>
        TaskList.Items.TakeWhile(entry => ((ITaskVisibilityLevel)entry).VisibilityLevel >= visibilityLevel).Count();

    /// <summary>Inserts an entry by its rank. The others make room even while the strip is held still, or it would stand on one of them.</summary>
    public void InsertEntry(ListElement entry)
    {
        TaskList.Insert(GetElementIndex(((ITaskVisibilityLevel)entry).VisibilityLevel), entry, recalculatePositions: !Game.IsGameStarted);
        if (Game.IsGameStarted)
            TaskList.MovePositions(withAnimation: true, swapped: false).Forget();
        RequestUpdate();
    }

    /// <summary>Lets a card shrink away and removes it. The task is cancelled when the page closes first.</summary>
    public async Task DismissCard(BaseTaskListElement card)
    {
        await card.Hide(() => TaskList.CloseGap(card)).Completed(Game.WhileOpen);
        TaskList.Remove(card, move: false);
    }

    /// <summary>Runs a flow that the player has to watch. The strip and all input wait until it has ended, in whatever way.</summary>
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
