namespace Lumora.Merge;

/// <summary>Covers what its cell holds, and answers neither a touch nor a drop.</summary>
public abstract class UntouchableToken : BaseToken
{
    public override bool CanBeMerged => false;
    public override bool IsActive => false;
    public override bool IsHintAvailable => false;
    public override bool CanDrag => false;
    public override bool CanClick => false;
}
