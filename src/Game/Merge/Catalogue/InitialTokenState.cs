namespace Lumora.Merge;

/// <summary>How a placed token starts: free, in a web, or in a box with a web inside.</summary>
public enum InitialTokenState
{
    Default = 1,
    Frozen = 2,
    Box = 3,
}
