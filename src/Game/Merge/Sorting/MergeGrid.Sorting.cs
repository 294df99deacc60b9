namespace Lumora.Merge;

// Sorting: what can be dragged is put in order, row by row from the top, and flows around what cannot.
public sealed partial class MergeGrid
{
    /// <summary>In which she sees her goods.</summary>
    private const double LookTime = 1;

    private bool _isSortAllowed = true;

    /// <summary>Whether a sort would move anything now.</summary>
    public bool CanSort => PlanSort().Count > 0;

    public void SetSortAllowed(bool isAllowed) => _isSortAllowed = isAllowed;

    public void SortAll()
    {
        var moves = PlanSort();
        if (moves.Count == 0)
            return;
        foreach (var (holder, _) in moves)
            CellOf(holder).TokenReplaced();
        foreach (var (holder, target) in moves)
            target.PlaceToken(holder);
        Sounds.Merge.m_obj_swap.PlaySound();
        _stateChangedEvent.Invoke();
        ShowSorted(AllCells.Where(c => !IsGridLocked(c.I, c.J) && c.TokenWrapper is { IsDisabled: false, Token.CanDrag: true }).Max(static c => c.J)).Forget();
    }

    /// <summary>Her goods lie at the top now, and the machines below rows of empty cells. A touch on the way ends the journey.</summary>
    private async Task ShowSorted(int lastRow)
    {
        using var journey = CancellationTokenSource.CreateLinkedTokenSource(_gameController.WhileOpen);
        InputManager.InputDetected += OnInput;
        try
        {
            await ShowRow(0).WaitAsync(journey.Token);
            await Wait.Seconds(LookTime, journey.Token);
            await ShowRow(lastRow).WaitAsync(journey.Token);
        }
        finally
        {
            InputManager.InputDetected -= OnInput;
        }

        void OnInput(RawInputData input)
        {
            if (!input.Point.HasPointState(TouchState.Down))
                return;
            journey.Cancel();
            _listView.SetPosition(_listView.ContainerNormalizedPosition);
        }
    }

    private List<(TokenWrapper Holder, Cell Target)> PlanSort()
    {
        if (!_isSortAllowed || Holders.Any(static h => !h.DragEnabled || h.DragElement.IsDragging))
            return [];
        var slots = AllCells
            .Where(c => !IsGridLocked(c.I, c.J) && c.TokenWrapper is null or { IsDisabled: false, Token.CanDrag: true })
            .OrderBy(static c => (c.J, c.I)).ToList();
        return
        [
            .. slots.OrderBy(static c => c.GetSortingOrder()).Zip(slots)
                .Where(static move => !move.First.IsEmpty && move.First != move.Second)
                .Select(static move => (move.First.TokenWrapper!, move.Second)),
        ];
    }
}
