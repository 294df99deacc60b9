using System.Numerics;

namespace Engine;

/// <summary>A component with a size that a template may set on its object, so that the file need not know what draws it.</summary>
public interface ISized
{
    /// <summary>The size of the component. It can be set before the component wakes.</summary>
    Vector2 Size { get; set; }
}
