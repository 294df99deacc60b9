using Engine;
using Velmoran;
using Velmoran.UI;

/// <summary>What the layouts do with the object that holds their elements.</summary>
internal static class LayoutContainers
{
    public static void Take(this Transform container, ListElement element)
    {
        element.Parent = container;
        element.Transform.SetLocalScaleXY(1).SetLocalPositionZ(0);
    }

    /// <summary>Those that were put there by hand.</summary>
    public static IEnumerable<ListElement> Laid(this Transform container) =>
        container.Object.Children.Select(static c => c.Get<ListElement>()).OfType<ListElement>().ToArray();

    /// <summary>Makes everything smaller when the row is too wide.</summary>
    /// <param name="widest">0 or less lets any row be.</param>
    public static (float Scale, bool IsScaled) Fit(this Transform container, float width, float widest)
    {
        var isScaled = widest > 0 && width > widest;
        var scale = isScaled ? widest / width : 1;
        container.SetLocalScaleXY(scale);
        return (scale, isScaled);
    }

    public static void ReleaseAll(this List<ListElement> elements) => elements.ForEach(static e => Recycler.Release(e));
}
