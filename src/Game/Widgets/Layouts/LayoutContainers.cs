namespace Lumora;

/// <summary>What layouts and carousels do with the object that holds their elements.</summary>
internal static class LayoutContainers
{
    public static void Take(this Transform container, ListElement element)
    {
        element.Transform.SetLocalScaleXY(1);
        container.Hold(element);
        element.LocalPosition = Vector3.Zero;
    }

    /// <summary>On the container's layer, at the element's own scale.</summary>
    public static void Hold(this Transform container, Element element)
    {
        // Measured where it comes from: in a screen that is closed, or still growing, it would have no true size.
        element.RecalculateBounds();
        element.Object.SetParent(container.Object, keepWorld: false);
        element.Object.SetLayer(container.Object.Layer, true);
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
