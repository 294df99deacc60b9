namespace Lumora.Merge;

/// <summary>Every entry of the order strip has a rank. The highest stands at the left.</summary>
public interface ITaskVisibilityLevel
{
    float VisibilityLevel { get; }
}
