namespace Lumora.Merge;

// Steps that must not be seen, or saved, one by one.
public sealed partial class MergeGrid
{
    /// <summary>Until it is disposed, changes are only noted; then they are announced as one. All saves of the frame reach the disk together.</summary>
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
