using System.Numerics;

namespace Engine;

/// <summary>A flat rectangle that touches can hit. It follows its transform at once.</summary>
public sealed class BoxCollider2D : Component
{
    [Stored] private Vector2 _offset;
    [Stored] private Vector2 _size = Vector2.One;

    public Vector2 Offset { get => _offset; set => throw new NotImplementedException(); }
    public Vector2 Size { get => _size; set => throw new NotImplementedException(); }
    public Bounds Bounds => throw new NotImplementedException();
    public bool Contains(Vector2 worldPoint) => throw new NotImplementedException();
}

public readonly record struct RayHit(BoxCollider2D Collider, Vector3 Point, float Distance);

public static class Colliders
{
    /// <summary>Fills the buffer with what lies at the point on the layers of the mask, nearest z first, then the later one in the tree.</summary>
    public static int At(Vector2 worldPoint, int layerMask, BoxCollider2D[] into) => throw new NotImplementedException();

    /// <summary>All that a ray crosses, nearest first.</summary>
    public static List<RayHit> Along(Ray ray, int layerMask, float length = float.MaxValue) => throw new NotImplementedException();
}
