using Lumora.Events;
using Lumora.Meta;

namespace Lumora.Merge;

// The entries beside the orders. Each is a class in its feature's folder, and this file has only what they share.
public sealed partial class TasksMechanics
{
    private StripEntry[] _entries = [];
    private int _runningFlows;

    /// <summary>Manages the invitations beside the order strip. Null while the board's page is closed.</summary>
    public MetaMergeNotificationViewsHandler? NotificationViewsHandler { get; private set; }
    public MergeSettings MergeSettings => Game.MergeSettings;

    public VerticalLayoutTaskListElement? VerticalLayoutTaskListElement => TaskList.Items.OfType<VerticalLayoutTaskListElement>().FirstOrDefault();
    public DailyChallengeTaskSlot? DailyChallengeTaskSlot => ViewOf<DailyChallengeTaskSlot>();
    public MergeCatchEventTaskSlot? MergeCatchEventTaskSlot => VerticalLayoutTaskListElement?.GetElement<MergeCatchEventTaskSlot>();
    public MergeChallengeTaskElement? MergeChallengeTaskElement => ViewOf<MergeChallengeTaskElement>();
    /// <summary>The flower event's entry on the order strip, which may still be loading its look.</summary>
    public CurrencyFarmingEventTaskElement? CurrencyFarmingEventTaskElement => ViewOf<CurrencyFarmingEventTaskElement>();
    public MissionsTaskElement? MissionsTaskElement => ViewOf<MissionsTaskElement>();
    /// <summary>Whether the order strip has the entry of the event with a board of its own.</summary>
    public bool IsAdditionalGridElementInited => ViewOf<AdditionalGridEventTaskElement>() is { IsInited: true };
    /// <summary>Returns the bar to which points of the Lantern Club fly, or null while the club has no entry on the order strip.</summary>
    public BattlePassPointBar? GetBattlePassBar() => ViewOf<BattlePassListElement>()?.CurrencyBar;

    /// <summary>Returns the view of this class on the order strip, which may still be loading its look, or null.</summary>
    public T? ViewOf<T>() where T : ListElement
    {
        foreach (var entry in _entries)
            if (entry.View is T view)
                return view;
        return null;
    }

    /// <summary>
    /// Returns the index at which an entry of this rank belongs on the order strip: behind all entries of the same or a higher rank.
    /// </summary>
    public int GetElementIndex(float visibilityLevel) =>
        TaskList.Items.TakeWhile(entry => ((ITaskVisibilityLevel)entry).VisibilityLevel >= visibilityLevel).Count();

    /// <summary>Inserts an entry into the order strip by its rank. The others always make room, even while the strip may not be sorted.</summary>
    public void InsertEntry(ListElement entry)
    {
        TaskList.Insert(GetElementIndex(((ITaskVisibilityLevel)entry).VisibilityLevel), entry, recalculatePositions: !Game.IsGameStarted);
        if (Game.IsGameStarted)
            TaskList.MovePositions(withAnimation: true, swapped: false).Forget();
        RequestUpdate();
    }

    /// <summary>Lets an entry of the order strip shrink away, and removes it. The task is cancelled when the page closes before that.</summary>
    public async Task DismissCard(BaseTaskListElement card)
    {
        await card.Hide(() => TaskList.CloseGap(card)).Completed(Game.WhileOpen);
        TaskList.Remove(card, move: false);
    }

    /// <summary>
    /// Runs an animation on the order strip that the player has to watch. Until it has ended, the strip does not change and all input is blocked.
    /// </summary>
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
