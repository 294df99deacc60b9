namespace Lumora.Merge;

// Combines steps that must not be seen or saved one by one.
public sealed partial class MergeGrid
{
    /// <summary>Begins a group of changes. They are announced as one when the result is disposed, and written together.</summary>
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
