namespace Lumora.Merge;

/// <summary>
/// Decides when one feature's view appears on the order strip and when it leaves. It follows the feature while a board is open.
/// <see cref="StripEntries"/> creates new ones each time a board opens.
/// </summary>
public abstract class StripEntry
{
    private static readonly Vector3 OutOfSight = new(1000, 1000, 0);

    private bool _isLoading;

    /// <summary>The feature's view on the order strip, which may still be loading its look. Null when there is none.</summary>
    public ListElement? View { get; private set; }

    protected TasksMechanics Orders { get; private set; } = null!;
    protected GameController Game { get; private set; } = null!;

    internal void Open(TasksMechanics orders, GameController game)
    {
        (Orders, Game) = (orders, game);
        if (IsOn(game.MergeSettings))
            Start();
    }

    // The strip itself releases the views that stand on it.
    internal void Close()
    {
        if (_isLoading)
            MergePool.Release(View);
        (View, _isLoading) = (null, false);
    }

    /// <summary>Called when the orders have changed. Used by cards that stand in place of orders.</summary>
    /// <param name="onInit">Whether the board is just opening.</param>
    protected internal virtual void OnOrdersChanged(bool onInit) { }

    /// <summary>Whether the open board has this feature at all. By default only the main board has it.</summary>
    protected virtual bool IsOn(MergeSettings settings) => Game.IsMainBoard;

    /// <summary>Called when the board opens, to start following the feature, and to show its view if the feature is active.</summary>
    protected abstract void Start();

    protected virtual void Insert(ListElement view) => Orders.InsertEntry(view);
    protected virtual void Remove(ListElement view) => Orders.TaskList.Remove(view, move: true);

    protected void AtClose(Action unsubscribe) => Game.WhileOpen.Register(unsubscribe);

    protected void Come(ListElement view)
    {
        View = view;
        Insert(view);
    }

    /// <summary>
    /// Shows the feature's view on the order strip as soon as its look has been loaded. False when that fails, or when the view is no longer wanted.
    /// </summary>
    protected async Task<bool> ComeWhenLoaded(string key)
    {
        var view = MergePool.Get<EventTaskElement>(key, OutOfSight)!;
        (View, _isLoading) = (view, true);
        var inUse = view.Alive;
        try
        {
            await view.Init();
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            if (inUse.IsCancellationRequested)
                return false;
            Log.Error($"[Orders] {view.GetType().Name} stays away, its content did not load: {e.Message}");
            Go();
            return false;
        }
        _isLoading = false;
        Come(view);
        return true;
    }

    /// <summary>Removes the feature's view from the order strip, even if it is still loading.</summary>
    protected void Go()
    {
        if (View is not { } view)
            return;
        var wasLoading = _isLoading;
        (View, _isLoading) = (null, false);
        if (wasLoading)
            MergePool.Release(view);
        else
            Remove(view);
    }

    /// <summary>Stops managing the view without removing it, for a view that leaves the order strip with an animation of its own.</summary>
    protected void Forget() => View = null;

    private protected bool IsLoading => _isLoading;
}

/// <inheritdoc/>
public abstract class StripEntry<T> : StripEntry where T : ListElement
{
    public new T? View => (T?)base.View;
}
