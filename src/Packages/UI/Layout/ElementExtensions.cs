using System.Numerics;

namespace Velmoran.UI;

public enum AlignmentVertical
{
    Top = 0,
    Center = 1,
    Bottom = 2,
}

/// <summary>
/// Lays elements out by their sizes, in their order. Each layout says where it expects the pivots; the axes that it
/// does not name stay as they are.
/// </summary>
public static class ElementExtensions
{
    /// <summary>Arranges the elements in a row to the right of the parent's middle. Their pivots are at the left edge. Resets y and z.</summary>
    public static void ArrangeHorizontalByLeft<T>(this IEnumerable<T> items, float spacing) where T : Element =>
        items.ArrangeHorizontalByLeft(Vector3.Zero, spacing);

    /// <summary>Arranges the elements in a row to the right of the given place, with its y and z. Their pivots are at the left edge.</summary>
    public static void ArrangeHorizontalByLeft<T>(this IEnumerable<T> items, Vector3 initialPosition, float spacing) where T : Element
    {
        foreach (var item in items)
        {
            item.LocalPosition = initialPosition;
            initialPosition.X += item.Size.X + spacing;
        }
    }

    /// <summary>Arranges the elements in a row to the left of the given place, with its y and z. Their pivots are at the right edge.</summary>
    public static void ArrangeHorizontalByRight<T>(this IEnumerable<T> items, Vector3 initialPosition, float spacing) where T : Element
    {
        foreach (var item in items)
        {
            item.LocalPosition = initialPosition;
            initialPosition.X -= item.Size.X + spacing;
        }
    }

    /// <summary>Arranges the elements in a row around the parent's middle and returns its width. Their pivots are in the centre.</summary>
    public static float ArrangeHorizontalByCenter<T>(this IReadOnlyList<T> items, float spacing) where T : Element =>
        ArrangeRow(items, spacing, static item => item.Size.X);

    /// <summary>Arranges the elements in a row around the parent's middle as if all had the given width. Their pivots are in the centre.</summary>
    public static void ArrangeHorizontalByCenter<T>(this IReadOnlyList<T> items, float spacing, float itemWidth) where T : Element =>
        ArrangeRow(items, spacing, _ => itemWidth);

    /// <summary>Arranges the elements downwards from the parent's middle, at x 0. Their pivots are at the top edge.</summary>
    public static void ArrangeVerticalByTop<T>(this IEnumerable<T> items, float spacing) where T : Element
    {
        var y = 0f;
        foreach (var item in items)
        {
            item.SetLocalPositionXY(0, y);
            y -= item.Size.Y + spacing;
        }
    }

    /// <summary>Arranges the elements downwards from the given place, with its x and z. Their pivots are at the top edge.</summary>
    public static void ArrangeVerticalByTop<T>(this IEnumerable<T> items, Vector3 initialPosition, float spacing) where T : Element
    {
        foreach (var item in items)
        {
            item.LocalPosition = initialPosition;
            initialPosition.Y -= item.Size.Y + spacing;
        }
    }

    /// <summary>Arranges the elements upwards from the parent's middle, at x 0. Their pivots are at the bottom edge.</summary>
    public static void ArrangeVerticalByBottom<T>(this IEnumerable<T> items, float spacing) where T : Element
    {
        var y = 0f;
        foreach (var item in items)
        {
            item.SetLocalPositionXY(0, y);
            y += item.Size.Y + spacing;
        }
    }

    /// <summary>Arranges the elements upwards from the parent's middle, at x 0. Their pivots are in the centre.</summary>
    public static void ArrangeVerticalByBottom2<T>(this IEnumerable<T> items, float spacing) where T : Element
    {
        var y = 0f;
        foreach (var item in items)
        {
            var height = item.Size.Y;
            item.SetLocalPositionXY(0, y + height / 2);
            y += height + spacing;
        }
    }

    /// <summary>Arranges the elements in a column around the parent's middle, the first on top. Their pivots are in the centre.</summary>
    public static void ArrangeVerticalByCenter<T>(this IEnumerable<T> items, float spacing) where T : Element =>
        items.Select(static item => new[] { item }).ToArray().ArrangeVerticalByCenter(spacing);

    /// <summary>
    /// Arranges rows one below the other around the parent's middle, and changes only the y of their elements. Each row is as high as its highest
    /// element.
    /// </summary>
    public static void ArrangeVerticalByCenter<T>(this IReadOnlyList<IReadOnlyList<T>> rows, float spacing) where T : Element
    {
        var y = (rows.Sum(HeightOf) + (rows.Count - 1) * spacing) / 2;
        foreach (var row in rows)
        {
            var height = HeightOf(row);
            SetHeight(row, y - height / 2);
            y -= height + spacing;
        }
    }

    /// <summary>Arranges rows upwards from the parent's middle, the first one lowest, and changes only the y of their elements.</summary>
    public static void ArrangeVerticalByBottom<T>(this IReadOnlyList<IReadOnlyList<T>> rows, float spacing) where T : Element
    {
        var y = 0f;
        foreach (var row in rows)
        {
            SetHeight(row, y);
            y += HeightOf(row) + spacing;
        }
    }

    /// <summary>Arranges the elements in rows, as a block around the parent's middle. With 0 elements in a row, all stand in one.</summary>
    public static void ArrangeHorizontalByCenter<T>(this List<T> items, float horizontalSpacing, float verticalSpacing, byte maxElementsInRow) where T : Element
    {
        var rows = Rows(items, maxElementsInRow);
        foreach (var row in rows)
            row.ArrangeHorizontalByCenter(horizontalSpacing);
        rows.ArrangeVerticalByCenter(verticalSpacing);
    }

    /// <summary>Arranges the elements in rows, as a block to the right of the parent's middle that grows upwards or downwards.</summary>
    public static void ArrangeHorizontalByLeft<T>(this List<T> items, float horizontalSpacing, float verticalSpacing, byte maxElementsInRow, bool isGrowUp = true) where T : Element
    {
        var rows = Rows(items, maxElementsInRow);
        foreach (var row in rows)
            row.ArrangeHorizontalByLeft(horizontalSpacing);
        if (isGrowUp)
        {
            rows.ArrangeVerticalByBottom(verticalSpacing);
            return;
        }
        var y = 0f;
        foreach (var row in rows.Skip(1))
            SetHeight(row, y -= HeightOf(row) + verticalSpacing);
    }

    public static void AlignVertical<T>(this IEnumerable<T> items, AlignmentVertical alignment, float spacing) where T : Element
    {
        switch (alignment)
        {
            case AlignmentVertical.Top:
                items.ArrangeVerticalByTop(spacing);
                break;
            case AlignmentVertical.Center:
                items.ArrangeVerticalByCenter(spacing);
                break;
            case AlignmentVertical.Bottom:
                items.ArrangeVerticalByBottom2(spacing);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(alignment), alignment, null);
        }
    }

    private static float ArrangeRow<T>(IReadOnlyList<T> items, float spacing, Func<T, float> widthOf) where T : Element
    {
        var total = items.Sum(widthOf) + (items.Count - 1) * spacing;
        var x = total / -2;
        foreach (var item in items)
        {
            var width = widthOf(item);
            item.SetLocalPositionXY(x + width / 2, 0);
            x += width + spacing;
        }
        return total;
    }

    private static T[][] Rows<T>(List<T> items, byte maxElementsInRow) =>
        [.. items.Chunk(maxElementsInRow == 0 ? int.MaxValue : maxElementsInRow)];

    private static float HeightOf<T>(IReadOnlyList<T> row) where T : Element => row.Select(static item => item.Size.Y).DefaultIfEmpty().Max();

    private static void SetHeight<T>(IReadOnlyList<T> row, float y) where T : Element
    {
        foreach (var item in row)
            item.SetLocalPositionY(y);
    }
}
