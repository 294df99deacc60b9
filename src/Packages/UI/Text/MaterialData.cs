using Engine;

namespace Velmoran.UI;

/// <summary>A material with the font that it belongs to.</summary>
public sealed class MaterialData
{
    public Font? Font;
    public Material? Material;
}
