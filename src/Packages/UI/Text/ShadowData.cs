/*
 * Holds a shadow's colour and shift; drawing multiplies the shift by FactorSize.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

public sealed class ShadowData
{
    public Color Color = Color.Black;
    public Vector2 Offset = new(0.04f, -0.04f);
}
