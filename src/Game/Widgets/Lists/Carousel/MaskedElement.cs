namespace Lumora;

/// <summary>Fades on its way out of a view.</summary>
public interface IMaskedElement
{
    /// <param name="relativePosition">-1 at the left end of the view, 0 in its middle, 1 at the right end.</param>
    void UpdateMaskValue(float relativePosition);
}

public static class MaskedElementExtensions
{
    /// <param name="distance">From the middle of the view to where nothing is left of the element.</param>
    public static void FadeAround(this Element element, Element view, float distance)
    {
        if (element is IMaskedElement masked)
            masked.UpdateMaskValue(((element.Position.X - view.Position.X) / distance).Clamp(-1, 1));
    }
}
