namespace Lumora.Meta;

/// <summary>Shows the progress of the club's quests over the board, one quest at a time.</summary>
public sealed class BattlePassMergeNotifiersPanel : Element, Velmoran.UI.IReleasable
{
    public const string Key = nameof(BattlePassMergeNotifiersPanel);

    private const int MaxNotifiers = 1;
    /// <summary>The distance from one notice to the next one below it, in units of the world.</summary>
    private const float NotifiersOffsetY = -2.2f;
    /// <summary>The depth of the notices, in front of all that lies or flies on the board.</summary>
    private const float Depth = -8;

    /// <param name="Action">Shows the quest as it stands when its turn comes.</param>
    private sealed record BattlePassQueuedNotifier(string Id, Action Action);

    [Stored] private CameraAnchor _anchor = null!;

    /// <summary>The notices on show, by the quest's id. The value is null while a notice is loading.</summary>
    private readonly Dictionary<string, BattlePassMergeNotifier?> _notifiers = [];
    private readonly Queue<BattlePassQueuedNotifier> _showQueue = [];

    /// <param name="parent">An object as large as the screen, and at its middle.</param>
    public void Init(Transform parent)
    {
        Object.SetupToParent(parent.Object);
        LocalPosition = LocalPosition with { Z = Depth };
        _anchor.ForceUpdateTransform();
    }

    /// <param name="oldProgress">The progress from which the notice counts up.</param>
    public void Show(int oldProgress, BattlePassTaskSaveData taskData, BaseBattlePassTask task)
    {
        var id = taskData.SaveId;
        if (_notifiers.TryGetValue(id, out var notifier))
            notifier?.Show(oldProgress, task.Progress, task.MaxProgress);
        else if (_notifiers.Count < MaxNotifiers)
            ShowNew(oldProgress, taskData, task).Forget();
        else if (!_showQueue.Any(waiting => waiting.Id == id))
            _showQueue.Enqueue(new(id, () => ShowNew(oldProgress, taskData, task).Forget()));
    }

    public void OnReleased()
    {
        foreach (var notifier in _notifiers.Values)
            GiveBack(notifier);
        _notifiers.Clear();
        _showQueue.Clear();
    }

    private async Task ShowNew(int oldProgress, BattlePassTaskSaveData taskData, BaseBattlePassTask task)
    {
        var (id, inUse, height) = (taskData.SaveId, Alive, FreeHeight());
        _notifiers[id] = null;
        BattlePassMergeNotifier? notifier = null;
        try
        {
            notifier = await AddressableRecycler.Get<BattlePassMergeNotifier>(BattlePassMergeNotifier.Key);
            if (notifier == null || inUse.IsCancellationRequested)
                return;
            notifier.ShowY = height;
            await notifier.Init(Transform, taskData);
            if (inUse.IsCancellationRequested)
                return;
            _notifiers[id] = notifier;
            notifier.Hidden += OnNotifierHidden;
            notifier.Show(oldProgress, task.Progress, task.MaxProgress);
        }
        finally
        {
            if (inUse.IsCancellationRequested)
                AddressableRecycler.Release(notifier);
            else if (_notifiers.GetValueOrDefault(id) == null)
            {
                // The notice could not be made. The ones that wait still get their turn.
                AddressableRecycler.Release(notifier);
                OnNotifierHidden(id);
            }
        }
    }

    private void OnNotifierHidden(string id)
    {
        if (_notifiers.Remove(id, out var notifier))
            GiveBack(notifier);
        if (_showQueue.TryDequeue(out var next))
            next.Action();
    }

    private void GiveBack(BattlePassMergeNotifier? notifier)
    {
        if (notifier == null)
            return;
        notifier.Hidden -= OnNotifierHidden;
        AddressableRecycler.Release(notifier);
    }

    private float FreeHeight()
    {
        var slot = 0;
        while (_notifiers.Values.Any(other => other != null && MathF.Abs(other.ShowY - slot * NotifiersOffsetY) < 0.01f))
            slot++;
        return slot * NotifiersOffsetY;
    }
}
