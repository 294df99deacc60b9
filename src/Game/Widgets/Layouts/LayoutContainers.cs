namespace Lumora;

/// <summary>Helps layouts and carousels with the object that holds their elements.</summary>
internal static class LayoutContainers
{
    public static void Take(this Transform container, ListElement element)
    {
        element.Transform.SetLocalScaleXY(1);
        container.Hold(element);
        element.LocalPosition = Vector3.Zero;
    }

    /// <summary>Puts an element into the container and on its layer. The element keeps its own scale.</summary>
    public static void Hold(this Transform container, Element element)
    {
        // The element is measured before it moves, because in a closed or growing screen it would have a wrong size.
        element.RecalculateBounds();
        element.Object.SetParent(container.Object, keepWorld: false);
        element.Object.SetLayer(container.Object.Layer, true);
    }

    /// <summary>Returns the elements that a template has put into the container.</summary>
    public static IEnumerable<ListElement> Laid(this Transform container) =>
        container.Object.Children.Select(static c => c.Get<ListElement>()).OfType<ListElement>().ToArray();

    /// <summary>Scales the container down if the row is too wide.</summary>
    /// <param name="widest">The greatest width. If it is 0 or less, there is no limit.</param>
    public static (float Scale, bool IsScaled) Fit(this Transform container, float width, float widest)
    {
        var isScaled = widest > 0 && width > widest;
        var scale = isScaled ? widest / width : 1;
        container.SetLocalScaleXY(scale);
        return (scale, isScaled);
    }

    public static void ReleaseAll(this List<ListElement> elements) => elements.ForEach(static e => Recycler.Release(e));
}
