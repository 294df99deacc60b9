using Engine;

namespace Velmoran.UI;

/// <summary>A material belongs to the fonts that are listed with it.</summary>
public sealed class MaterialData
{
    public Font? Font;
    public Material? Material;
}
