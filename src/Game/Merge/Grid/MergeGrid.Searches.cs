namespace Lumora.Merge;

// Searches for cells and tokens. A free cell has no holder and lies in no locked area. Among several equally good results, one is chosen at random.
public sealed partial class MergeGrid
{
    private static readonly (int I, int J)[] Sides = [(-1, 0), (0, 1), (1, 0), (0, -1)];
    private static readonly (int I, int J)[] Around = [(-1, 0), (-1, -1), (0, -1), (1, -1), (1, 0), (1, 1), (0, 1), (-1, 1)];

    /// <summary>The number of cells without a token, including those in locked areas.</summary>
    public int FreeCellsCount => AllCells.Count(static c => c.IsEmpty);

    public bool IsAnythingLanding => Holders.Any(static h => h.IsLanding);

    public bool HasFree() => AllCells.Any(IsFree);

    public Cell? GetFree() => AllCells.Where(IsFree).ToList().Random();

    /// <summary>
    /// Returns the free cell closest to the given one, or null. If the given cell is free, it is returned itself, even in a locked area.
    /// </summary>
    public Cell? GetClosestFree(int targetI, int targetJ) =>
        Cells[targetI, targetJ].IsEmpty ? Cells[targetI, targetJ] : GetClosest(targetI, targetJ, IsFree);

    /// <summary>Returns one of the free cells among the eight around the given one, or null.</summary>
    public Cell? GetNeighbourFree(int targetI, int targetJ) => Around
        .Where(step => Contains(targetI + step.I, targetJ + step.J))
        .Select(step => Cells[targetI + step.I, targetJ + step.J])
        .Where(IsFree).ToList().Random();

    /// <summary>Returns the nearest other cell whose token could be dragged away, or null.</summary>
    public Cell? GetClosestMovable(int targetI, int targetJ) =>
        GetClosest(targetI, targetJ, c => !c.IsEmpty && c.TokenWrapper!.Token.CanDrag && !IsGridLocked(c.I, c.J));

    /// <summary>Whether the token is in the part of the board that the player can see without scrolling.</summary>
    public bool IsInView(TokenWrapper holder) => _listView.IsInView(holder.Position);

    /// <summary>Whether a place in the world scrolls with the board. The order strip and popups lie in front of it.</summary>
    public bool IsOnBoard(Vector3 place) => place.Z > _contentTransforms[0].Position.Z;

    /// <summary>Whether the cell at a place in the world holds a token that the player can see. The token may still be on its way, or busy.</summary>
    private bool IsThingAt(Vector2 place)
    {
        var from = Transform.ToLocal(new(place, 0)).AsVector2();
        return Holders.Any(holder => holder.Token is not UntouchableToken && IsOver(CellOf(holder).Transform.LocalPosition.AsVector2() - from));
        bool IsOver(Vector2 way) => MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)) <= _spacing / 2;
    }

    /// <summary>Returns the records of all tokens on the board, which are what its save holds.</summary>
    public TokenData[] GetTokensData() => [.. Holders.Select(static h => h.TokenData)];

    /// <summary>Returns all tokens that the player can use as they are.</summary>
    public List<TokenWrapper> GetTokenWrappers() => [.. Holders.Where(static h => IsInPlay(h) && h.TokenData.Modifier is not LockedTokenModifier)];

    public int AmountOfItems(TokenType type, int level) => Holders.Count(h => !h.IsDisabled && h.TokenData.Type == type && h.TokenData.Level == level);

    /// <summary>Returns the tokens on the board that match the condition. Tokens in locked areas are never among them.</summary>
    /// <param name="includeLocked">Whether to include tokens in webs, boxes, bubbles and ice.</param>
    public List<TokenWrapper> FindAll(Predicate<TokenData> predicate, int maxAmount = int.MaxValue, bool includeLocked = false, bool includeBubbles = false, bool includeIces = false) =>
    [
        .. Holders
            .Where(h => !IsGridLocked(h.I, h.J) && (includeLocked || IsInPlay(h, includeBubbles, includeIces)) && predicate(h.TokenData))
            .Take(maxAmount),
    ];

    public List<TokenWrapper> FindAll(TokenType type, int level, int maxAmount = int.MaxValue, bool includeLocked = false) =>
        FindAll(t => t.Type == type && t.Level == level, maxAmount, includeLocked);

    public TokenWrapper? FindAny(TokenType type, int level, bool includeLocked = false) => FindAll(type, level, includeLocked: includeLocked).Random();

    public TokenWrapper? FindAny(Predicate<TokenData> predicate, int maxAmount = int.MaxValue, bool includeLocked = false) =>
        FindAll(predicate, maxAmount, includeLocked).Random();

    /// <summary>Shows a check mark on the tokens that equal one of the given records, and hides it on all others.</summary>
    public void UpdateCheckedStatuses(List<TokenData> tokenDatas, bool withAnimation)
    {
        if (!_isInited)
            return;
        foreach (var holder in Holders.Where(static h => IsInPlay(h)))
            holder.SetChecked(tokenDatas.Exists(holder.DataIsEquals), withAnimation);
    }

    private static bool IsInPlay(TokenWrapper holder, bool includeBubbles = false, bool includeIces = false) =>
        !holder.IsDisabled && holder.TokenData.Modifier switch
        {
            BubbleTokenModifier => includeBubbles,
            IceCubeTokenModifier => includeIces,
            _ => true,
        };

    private bool IsFree(Cell cell) => cell.IsEmpty && !IsGridLocked(cell.I, cell.J);

    // Nothing blocks the way, so the cells that lie n steps away are the four edges of a diamond.
    private Cell? GetClosest(int targetI, int targetJ, Func<Cell, bool> isWanted)
    {
        var found = new List<Cell>();
        for (var steps = 1; found.Count == 0 && steps < Cells.GetLength(0) + Cells.GetLength(1); steps++)
            for (var edge = 0; edge < Sides.Length; edge++)
            {
                var (from, to) = (Sides[edge], Sides[(edge + 1) % Sides.Length]);
                for (var along = 0; along < steps; along++)
                {
                    var i = targetI + from.I * (steps - along) + to.I * along;
                    var j = targetJ + from.J * (steps - along) + to.J * along;
                    if (Contains(i, j) && isWanted(Cells[i, j]))
                        found.Add(Cells[i, j]);
                }
            }
        return found.Random();
    }
}
