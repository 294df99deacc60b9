namespace Lumora;

/// <summary>An image that is opaque in the middle of a carousel and transparent at its ends.</summary>
[Needs(typeof(Image))]
public class MaskedListImage : ListElement, IMaskedElement
{
    private const float WholeWithin = 0.15f;

    public Image Image => field ??= Get<Image>()!;

    public virtual void UpdateMaskValue(float relativePosition)
    {
        var distance = MathF.Abs(relativePosition);
        Image.SetAlpha(distance < WholeWithin ? 1 : 1 - distance);
    }
}
