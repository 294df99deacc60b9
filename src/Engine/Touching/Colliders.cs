using System.Numerics;

namespace Engine;

public readonly record struct RayHit(BoxCollider2D Collider, Vector3 Point, float Distance);

/// <summary>Finds the colliders under a finger or along a ray.</summary>
public static class Colliders
{
    /// <summary>
    /// Fills the buffer with the colliders at the point on the layers of the mask, and returns their number. The nearest in z come first, then those
    /// later in the tree. When more lie there than the buffer holds, the first are kept.
    /// </summary>
    public static int At(Vector2 worldPoint, int layerMask, BoxCollider2D[] into) =>
        Game.Current.Part<ColliderGrid>().At(worldPoint, layerMask, into);

    /// <summary>
    /// Finds all colliders that a ray crosses, the nearest first. It is meant for cameras with perspective, and looks at every collider.
    /// </summary>
    public static List<RayHit> Along(Ray ray, int layerMask, float length = float.MaxValue)
    {
        var hits = new List<RayHit>();
        foreach (var collider in Game.Current.Part<ColliderGrid>().All())
            if ((layerMask & 1 << collider.Object.Layer) != 0 && collider.Hit(ray, length) is { } hit)
                hits.Add(hit);
        hits.Sort(static (a, b) => a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : TreeOrder.Compare(b.Collider, a.Collider));
        return hits;
    }
}
