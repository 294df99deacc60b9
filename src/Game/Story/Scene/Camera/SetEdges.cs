namespace Lumora.Story;

/// <summary>How far a set is finished to the left and to the right. The photo at the end of an episode shows nothing beyond.</summary>
public sealed class SetEdges : Component
{
    [Stored] private float _left, _right;

    /// <summary>
    /// The view of the given width that lies between the edges, as near as possible to the given middle. Where the edges are closer together, it is
    /// narrower.
    /// </summary>
    public (float Middle, float Width) Fit(float middle, float width)
    {
        width = Math.Min(width, _right - _left);
        var (first, last) = (_left + width / 2, _right - width / 2);
        return (Math.Max(first, Math.Min(last, middle)), width);
    }
}
