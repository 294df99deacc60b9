using System.Numerics;

namespace Engine;

/// <summary>
/// A square of the world in which the <see cref="ColliderGrid"/> keeps colliders. Its side in units is 2 to the power of the level.
/// </summary>
internal readonly record struct ColliderCell(int Level, int X, int Y);

/// <summary>
/// Finds colliders by place. Each lies in one cell, that of its middle, on the level whose cells are at least as large as itself. So whatever covers
/// a point lies in one of four cells of each level, small buttons and full-screen blockers alike.
/// </summary>
internal sealed class ColliderGrid
{
    private const int LowestLevel = -6, HighestLevel = 24;

    private readonly Dictionary<ColliderCell, BoxCollider2D> _first = [];
    private readonly int[] _count = new int[HighestLevel - LowestLevel + 1];

    /// <summary>The colliders that have moved since the last look, each once.</summary>
    public readonly List<BoxCollider2D> Moved = [];

    public int At(Vector2 point, int layerMask, BoxCollider2D[] into)
    {
        Refresh();
        var found = 0;
        for (var level = LowestLevel; level <= HighestLevel; level++)
        {
            if (_count[level - LowestLevel] == 0)
                continue;
            var half = MathF.ScaleB(0.5f, level);
            var (from, to) = (CellAt(point - new Vector2(half), level), CellAt(point + new Vector2(half), level));
            for (var x = from.X; x <= to.X; x++)
                for (var y = from.Y; y <= to.Y; y++)
                    for (var at = _first.GetValueOrDefault(new(level, x, y)); at is not null; at = at.Next)
                        if ((layerMask & 1 << at.Object.Layer) != 0 && at.Contains(point))
                            found = Insert(at, into, found);
        }
        return found;
    }

    public IEnumerable<BoxCollider2D> All()
    {
        Refresh();
        foreach (var first in _first.Values)
            for (var at = first; at is not null; at = at.Next)
                yield return at;
    }

    public void Remove(BoxCollider2D collider)
    {
        if (!collider.Placed)
            return;
        collider.Placed = false;
        _count[collider.Cell.Level - LowestLevel]--;
        if (collider.Next is { } next)
            next.Previous = collider.Previous;
        if (collider.Previous is { } previous)
            previous.Next = collider.Next;
        else if (collider.Next is { } first)
            _first[collider.Cell] = first;
        else
            _first.Remove(collider.Cell);
        collider.Next = collider.Previous = null;
    }

    private void Refresh()
    {
        foreach (var collider in Moved)
        {
            collider.Moved = false;
            if (!collider.IsActiveAndEnabled)
                continue;
            var bounds = collider.Bounds;
            var size = MathF.Max(bounds.Size.X, bounds.Size.Y);
            if (size > 0 && float.IsFinite(size + bounds.Center.X + bounds.Center.Y))
                Place(collider, CellAt(new(bounds.Center.X, bounds.Center.Y), LevelFor(size)));
            else
                Remove(collider);
        }
        Moved.Clear();
    }

    private void Place(BoxCollider2D collider, ColliderCell cell)
    {
        if (collider.Placed && collider.Cell == cell)
            return;
        Remove(collider);
        if (_first.TryGetValue(cell, out var next))
            next.Previous = collider;
        collider.Next = next;
        collider.Cell = cell;
        collider.Placed = true;
        _first[cell] = collider;
        _count[cell.Level - LowestLevel]++;
    }

    // The size is taken a little larger, so that rounding never puts the edge of a box beyond the neighbouring cell.
    private static int LevelFor(float size) => Math.Clamp((int)MathF.Ceiling(MathF.Log2(size * 1.001f)), LowestLevel, HighestLevel);

    private static ColliderCell CellAt(Vector2 point, int level) =>
        new(level, (int)MathF.Floor(MathF.ScaleB(point.X, -level)), (int)MathF.Floor(MathF.ScaleB(point.Y, -level)));

    private static int Insert(BoxCollider2D collider, BoxCollider2D[] into, int found)
    {
        var place = found;
        while (place > 0 && IsBefore(collider, into[place - 1]))
            place--;
        if (place == into.Length)
            return found;
        found = Math.Min(found + 1, into.Length);
        Array.Copy(into, place, into, place + 1, found - place - 1);
        into[place] = collider;
        return found;
    }

    private static bool IsBefore(BoxCollider2D a, BoxCollider2D b)
    {
        var (nearA, nearB) = (DepthOf(a), DepthOf(b));
        return nearA != nearB ? nearA < nearB : TreeOrder.Compare(a, b) > 0;
    }

    // Depths are counted in the same steps as by the cameras, because rounding would otherwise decide between equal ones.
    private static int DepthOf(BoxCollider2D collider) => (int)MathF.Round(collider.Transform.World.M43 * CameraPicture.HeightSteps);
}
