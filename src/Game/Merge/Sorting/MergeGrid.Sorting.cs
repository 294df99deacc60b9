namespace Lumora.Merge;

// How the board is sorted. Tokens that can be dragged are put in order, row by row from the top, around those that cannot.
public sealed partial class MergeGrid
{
    private bool _isSortAllowed = true;

    /// <summary>Whether sorting the board would move any token now.</summary>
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
        Sounds.Merge.m_obj_false.PlaySound();
        _stateChangedEvent.Invoke();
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
