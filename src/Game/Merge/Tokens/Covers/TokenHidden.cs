namespace Lumora.Merge;

/// <summary>A token under a grid lock. It shows nothing and answers nothing; the lock lies over it.</summary>
public sealed class TokenHidden : BaseToken
{
    // Or a drop beside the edge of a lock could merge with what nobody can see.
    public override bool CanBeMerged => false;
    public override bool IsActive => false;
    public override bool IsHintAvailable => false;
    public override bool CanDrag => false;
    public override bool CanClick => false;
}
