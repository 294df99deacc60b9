namespace Lumora.House;

/// <summary>A small row of stars without animations.</summary>
public sealed class StarsProgressBar : Component
{
    private const float StarSpacing = 0.58f;

    [Stored] private StarProgressBarStar[] _stars = [];

    /// <param name="progress">The rating, as a share of the maximum.</param>
    /// <param name="maxRate">The maximum, in stars.</param>
    public void SetValue(float progress, float maxRate)
    {
        StarRow.Spread(_stars, maxRate, StarSpacing);
        foreach (var (index, star) in _stars.Index())
            star.SetValue(progress * maxRate - index, maxRate - index);
    }
}

public sealed class StarProgressBarStar : Component
{
    [Stored] private Image _imageBack = null!, _imageFront = null!;

    public void SetValue(float fillFront, float fillBack) => (_imageFront.FillAmount, _imageBack.FillAmount) = (fillFront, fillBack);
}

internal static class StarRow
{
    /// <summary>Shows as many stars as the count needs, and centres them. The count may end inside a star.</summary>
    public static void Spread(IReadOnlyList<Component> stars, float count, float spacing)
    {
        for (var i = 0; i < stars.Count; i++)
        {
            stars[i].Object.SetActive(i < Math.Ceiling(count));
            stars[i].Transform.LocalPosition = new((i - (count - 1) * 0.5f) * spacing, 0, 0);
        }
    }
}
