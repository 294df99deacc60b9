using System.Numerics;

namespace Velmoran.UI;

/// <summary>The size and the offset of emoji in a text, in letter sizes.</summary>
public sealed class EmojisData
{
    public Vector2 Size = Vector2.One;
    public Vector3 Offset;
}
