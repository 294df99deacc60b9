namespace Lumora.Merge;

/// <summary>
/// What one feature has on the order strip. It follows its feature while a board is open, and says when its view comes and goes.
/// Each opening has new ones, made by <see cref="StripEntries"/>.
/// </summary>
public abstract class StripEntry
{
    private static readonly Vector3 OutOfSight = new(1000, 1000, 0);

    private bool _isLoading;

    /// <summary>In the strip, or still loading its look.</summary>
    public ListElement? View { get; private set; }

    protected TasksMechanics Orders { get; private set; } = null!;
    protected GameController Game { get; private set; } = null!;

    internal void Open(TasksMechanics orders, GameController game)
    {
        (Orders, Game) = (orders, game);
        if (IsOn(game.MergeSettings))
            Start();
    }

    // The strip gives back what is in it.
    internal void Close()
    {
        if (_isLoading)
            MergePool.Release(View);
        (View, _isLoading) = (null, false);
    }

    /// <summary>For cards that stand in for orders: these have changed.</summary>
    /// <param name="onInit">The board is opening.</param>
    protected internal virtual void OnOrdersChanged(bool onInit) { }

    /// <summary>Whether this page has the feature at all: the main board, unless the entry knows better.</summary>
    protected virtual bool IsOn(MergeSettings settings) => Game.IsMainBoard;

    /// <summary>The board opens: follow the feature, and bring the view if it runs.</summary>
    protected abstract void Start();

    protected virtual void Insert(ListElement view) => Orders.InsertEntry(view);
    protected virtual void Remove(ListElement view) => Orders.TaskList.Remove(view, move: true);

    protected void AtClose(Action unsubscribe) => Game.WhileOpen.Register(unsubscribe);

    protected void Come(ListElement view)
    {
        View = view;
        Insert(view);
    }

    /// <summary>Brings the view once its look is here. False when that cannot be had, or nobody wants it any more.</summary>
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

    /// <summary>Also calls off what is still loading.</summary>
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

    /// <summary>For views that leave in a way of their own.</summary>
    protected void Forget() => View = null;

    private protected bool IsLoading => _isLoading;
}

/// <inheritdoc/>
public abstract class StripEntry<T> : StripEntry where T : ListElement
{
    public new T? View => (T?)base.View;
}
