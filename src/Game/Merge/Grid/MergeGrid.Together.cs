namespace Lumora.Merge;

// Combines steps that must not be seen or saved one by one.
public sealed partial class MergeGrid
{
    /// <summary>
    /// Begins a group of changes to the board. Listeners hear of them once, when the returned object is disposed, and they are saved together.
    /// </summary>
    public ChangeScope ChangeTogether()
    {
        DataFolder.WriteTogether();
        IsStateChangedAllowed = false;
        return new(this);
    }

    public readonly struct ChangeScope(MergeGrid grid) : IDisposable
    {
        public void Dispose() => grid.IsStateChangedAllowed = true;
    }
}
