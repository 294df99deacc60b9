namespace Lumora.Merge;

/// <summary>
/// The order strip above the board, which keeps its entries in a row, sorted by rank. They come from the merge pool and return to it.
/// </summary>
public sealed class TaskList : AnimatedHorizontalListView
{
    public const string PoolKey = "TasksList";
    private const float RestingZ = -0.1f, FrontZ = -0.4f, BackZ = 0.5f;
    /// <summary>
    /// How much wider the post at the strip's left end is than the distance by which the strip moves aside for it, in units of the world.
    /// </summary>
    private const float PostOverhang = 0.13f;

    private readonly HorizontalListResizerByTransformPoints _horizontalListResizer = new();
    /// <summary>The entries that are leaving the strip and can still be seen, but whose places have already been given to the others.</summary>
    private readonly HashSet<ListElement> _leaving = [];
    private Tween? _movingTween, _closingTween, _scrollTween, _shiftTween;
    private int _moveNumber, _runningUpdates;

    /// <summary>
    /// Raised when the strip's entries have reached their new places. A move that was interrupted by a newer one does not raise it.
    /// </summary>
    public event Action? MoveFinished;
    public event Action? UpdateStateStarted, UpdateStateFinished;

    public bool UpdateElementsInProgress => _runningUpdates > 0;
    public bool ScrollInProgress => _scrollTween is { IsRunning: true };
    public bool ScrollEnabled { get; set; } = true;
    /// <summary>The x position at which the whole strip stands, or to which it is moving.</summary>
    public float RestingX { get; private set; }
    public float ItemsSpace => Space;
    /// <summary>The cards of all orders on the strip, from left to right. Each read creates a new list.</summary>
    public List<TaskListElement> TaskListElements => [.. Items.OfType<TaskListElement>()];

    // While entries change places, the row ends where they are going.
    protected override float FirstEdge => MinX + LeftIndent;
    protected override float LastEdge => _movingTween is { IsRunning: true } && Slots() is [.., var (last, x)] ? x + last.Width / last.Scale.X / 2 : base.LastEdge;

    public void UpdateSize(GameController gameController)
    {
        (_horizontalListResizer.LeftPoint, _horizontalListResizer.RightPoint) = (gameController.TasksListLeftPoint, gameController.TasksListRightPoint);
        _horizontalListResizer.UpdateSize(this);
        // The screen may have changed its size while the board was open.
        this.SetLocalPositionX(RestingX);
        LeftIndent = 1;
        RightIndent = MathF.Max(1, RestingX);
        if (Count > 0)
            MovePositions(withAnimation: false, swapped: false).Forget();
    }

    /// <summary>
    /// Moves the whole strip to an x position, to make room for the post at its left end or to take that room back. Sorting the strip does not
    /// interrupt this.
    /// </summary>
    public void ShiftTo(float x)
    {
        RestingX = x;
        RightIndent = MathF.Max(1, x);
        _shiftTween?.Kill();
        _shiftTween = Transform.MoveLocalXTo(x, 0.3).With(Eases.OutQuad);
    }

    /// <param name="update">Whether to sort the strip when the entry has appeared. This works only with an animation.</param>
    public void Add(BaseTaskListElement element, bool withAnimation, bool update)
    {
        Insert(Count, element, recalculatePositions: false);
        element.Show(withAnimation, update ? () => UpdateElements().Forget() : null);
    }

    /// <param name="recalculatePositions">Whether the others make room at once. Otherwise they wait for the next move.</param>
    public void Insert(int index, ListElement element, bool recalculatePositions)
    {
        if (index > Count)
        {
            MergePool.Release(element);
            throw new IndexOutOfRangeException($"The strip has {Count} entries; none can be inserted at {index}");
        }
        base.Add(element);
        Items.RemoveAt(Count - 1);
        Items.Insert(index, element);
        foreach (var (entry, x) in Slots().Where(slot => recalculatePositions || slot.Entry == element))
            entry.LocalPosition = new(x, 0, RestingZ);
    }

    /// <param name="move">Whether the entries behind this one close up.</param>
    public void Remove(ListElement element, bool move)
    {
        var index = Items.IndexOf(element);
        if (index < 0)
            return;
        Items.RemoveAt(index);
        _leaving.Remove(element);
        MergePool.Release(element);
        if (move && index < Count)
            MovePositions(withAnimation: true, swapped: false).Forget();
    }

    /// <summary>
    /// Closes the gap that a leaving entry leaves on the strip. The entries to its right first move a little away, and then slide into its place.
    /// </summary>
    public void CloseGap(ListElement leaving)
    {
        var behind = Items.Skip(Items.IndexOf(leaving) + 1).ToList();
        _leaving.Add(leaving);
        var closing = new Sequence();
        foreach (var (entry, x) in Slots().Where(slot => behind.Contains(slot.Entry)))
        {
            Settle(entry);
            closing.Join(new Sequence()
                .Append(entry.Transform.MoveLocalXTo(entry.LocalPosition.X + 1, 0.1).With(Eases.OutQuad))
                .Append(entry.Transform.MoveLocalXTo(x, 0.2).With(Eases.OutQuad))
                .BindTo(entry.Transform));
        }
        _closingTween = closing.BindTo(this);
    }

    /// <summary>Updates every card to what lies on the board, and then sorts the strip. The task ends when the entries have stopped moving.</summary>
    public async Task UpdateElements(bool withAnimation = true)
    {
        UpdateStateStarted.Raise();
        _runningUpdates++;
        try
        {
            foreach (var card in Items.OfType<ITaskTokensCollectable>().ToList())
                card.UpdateCells();
            await Sort(withAnimation);
        }
        finally
        {
            _runningUpdates--;
        }
        UpdateStateFinished.Raise();
    }

    /// <summary>Sorts the entries by their rank. Those of equal rank keep their order.</summary>
    public Task Sort(bool withAnimation)
    {
        if (Count == 0)
        {
            MoveFinished.Raise();
            return Task.CompletedTask;
        }
        // The row cannot be scrolled while its entries change places.
        IsPressed = true;
        var sorted = Items.OrderByDescending(static entry => ((ITaskVisibilityLevel)entry).VisibilityLevel).ToList();
        var swapped = !sorted.SequenceEqual(Items);
        for (var i = 0; swapped && i < Count; i++)
            Items[i] = sorted[i];
        return MovePositions(withAnimation, swapped);
    }

    /// <param name="swapped">Whether entries pass each other. They do so with a hop, and a finished order is then brought into view.</param>
    public async Task MovePositions(bool withAnimation, bool swapped)
    {
        var (number, former, move) = (++_moveNumber, _movingTween, new Sequence());
        foreach (var (entry, x) in Slots())
        {
            Settle(entry);
            if (withAnimation && MathF.Abs(entry.LocalPosition.X - x) > 0.001f)
                move.Join(MoveX(entry.Transform, x, swapped));
            else
                entry.SetLocalPositionX(x);
        }
        if (!withAnimation)
            _shiftTween?.Kill(complete: true);
        _movingTween = move.OnCompleted(() => MoveFinished.Raise()).BindTo(this);
        // The former move is ended last, because whoever waited for it goes on inside this call, and may begin yet another move.
        former?.Kill();

        var isFinished = await move.Ended(Game.Running);
        if (_movingTween == move)
            IsPressed = IsTouched;
        if (isFinished && withAnimation && swapped && number == _moveNumber && TaskListElements is [{ IsCompleted: true } first, ..])
            ShowNews(first);
    }

    /// <summary>Whether the middle of the entry can be seen, and is neither behind the post at the strip's left end nor beyond the screen.</summary>
    public bool IsInView(ListElement element) => Transform.ToLocal(element.Transform.Position).X is var x && x > MinX && x < MaxX - RestingX;

    /// <summary>Scrolls to an entry at which something has become ready, unless a lesson holds the strip still.</summary>
    public void ShowNews(ListElement element)
    {
        if (!IsStill)
            ScrollTo(element).Forget();
    }

    /// <summary>
    /// Scrolls the strip until the entry is in the middle, or as near as possible. A sort under way does not scroll elsewhere afterwards.
    /// </summary>
    public Task ScrollTo(ListElement element)
    {
        _moveNumber++;
        return ScrollTo(Items.IndexOf(element), AnchorPosition.Center, 0.3f);
    }

    public Task ScrollTo(int index, AnchorPosition anchorPosition, float duration)
    {
        if ((uint)index >= (uint)Count)
            return Task.CompletedTask;
        var target = ContainerPositionFor(index, anchorPosition);
        ForgetMovement();
        _scrollTween?.Kill();
        _scrollTween = Container.MoveLocalTo(target, duration).With(Eases.InOutSine).OnCompleted(ForgetMovement);
        return _scrollTween.Ended(Game.Running);
    }

    /// <summary>Returns the card of a random order that this firework can help with, or null.</summary>
    public TaskListElement? GetValidElement(TokenType tokenType) =>
        TaskListElements.FindAll(card => !card.IsCompleted && card.GetCellForFirework(tokenType) != null).Random();

    public override void OnScroll(Vector2 scrollDelta)
    {
        if (ScrollEnabled)
            base.OnScroll(scrollDelta);
    }

    public override void Clear()
    {
        ListElement[] entries = [.. Items];
        Items.Clear();
        _leaving.Clear();
        StopScrolling();
        foreach (var tween in (Tween?[])[_shiftTween, _scrollTween, _closingTween, _movingTween])
            tween?.Kill();
        Array.ForEach(entries, MergePool.Release);
        base.Clear();
    }

    protected override void OnLateUpdate()
    {
        if (ScrollEnabled && !ScrollInProgress)
            base.OnLateUpdate();
        var post = RestingX > 0 ? MinX + PostOverhang - Container.LocalPosition.X : float.MinValue;
        for (var i = 0; i < Count; i++)
            if (Items[i] is TaskListElement order)
                order.DrawInButton(order.Transform.LocalPosition.X - post);
    }

    private static void Settle(ListElement entry)
    {
        entry.Transform.KillTweens();
        entry.Transform.SetLocalScaleXY(1).SetLocalPositionZ(RestingZ);
    }

    private static Tween MoveX(Transform entry, float x, bool hops)
    {
        var goesLeft = x < entry.LocalPosition.X;
        entry.SetLocalPositionZ(goesLeft ? FrontZ : BackZ);
        var way = new Sequence();
        if (hops)
            way.Append(entry.DOScaleXY(goesLeft ? 1.1f : 0.9f, 0.2f).With(Eases.InBack));
        way.Append(entry.MoveLocalXTo(x, 0.3).With(Eases.OutQuad));
        if (hops)
            way.Append(entry.DOScaleXY(1, 0.2f).With(Eases.OutBack));
        return way.OnCompleted(() => entry.SetLocalPositionZ(RestingZ)).BindTo(entry);
    }

    /// <summary>Returns the x position at which the middle of each entry belongs, whatever an animation is doing to its size.</summary>
    private List<(ListElement Entry, float X)> Slots()
    {
        var slots = new List<(ListElement, float)>(Count);
        var edge = MinX + LeftIndent;
        foreach (var entry in Items.Where(entry => !_leaving.Contains(entry)))
        {
            var width = entry.Width / entry.Scale.X;
            slots.Add((entry, edge + width / 2));
            edge += width + Space;
        }
        return slots;
    }
}
