using System.Numerics;
using Engine;

namespace Velmoran.UI;

public sealed class OutlineData
{
    public Color Color = Color.Black;
    public float Offset = 0.025f;
    /// <summary>The shift of the whole outline. Its z keeps the outline behind the letters.</summary>
    public Vector3 Position = new(0, 0, 0.02f);
}
