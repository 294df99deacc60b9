namespace Lumora.Story;

/// <summary>How something stands on the stage: its place, its turn in degrees, its scale and its alpha. A negative width is mirrored.</summary>
public record struct Stand(Vector2 At, float Turn, Vector2 Scale, float Alpha)
{
    public Stand(Vector2 at) : this(at, 0, Vector2.One, 1) { }

    public readonly int Side => Scale.X < 0 ? -1 : 1;

    public static Vector2 Turned(Vector2 way, float degrees) => Vector2.TransformNormal(way, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)));

    /// <summary>Gives the place on the stage of a point on the thing, which moves, turns and grows with it.</summary>
    public readonly Vector2 ToStage(Vector2 own) => At + Turned(own * Scale, Turn);
}
