namespace Lumora.Merge;

/// <summary>Gives an entry of the order strip its rank, by which the strip is sorted. The highest rank stands at the left.</summary>
public interface ITaskVisibilityLevel
{
    float VisibilityLevel { get; }
}
