using System.Numerics;

namespace Engine;

/// <summary>A component whose size a template may set from its object, so that a file need not know what draws it.</summary>
public interface ISized
{
    /// <summary>Also set before the component wakes.</summary>
    Vector2 Size { get; set; }
}
