namespace Lumora;

/// <summary>An element that fades as it leaves a view.</summary>
public interface IMaskedElement
{
    /// <param name="relativePosition">The place in the view: -1 at the left end, 0 in the middle, 1 at the right end.</param>
    void UpdateMaskValue(float relativePosition);
}

public static class MaskedElementExtensions
{
    /// <param name="distance">The distance from the middle of the view at which the element has faded completely.</param>
    public static void FadeAround(this Element element, Element view, float distance)
    {
        if (element is IMaskedElement masked)
            masked.UpdateMaskValue(((element.Position.X - view.Position.X) / distance).Clamp(-1, 1));
    }
}
