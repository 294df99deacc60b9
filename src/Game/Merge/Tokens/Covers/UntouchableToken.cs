namespace Lumora.Merge;

/// <summary>The base of the covers that hide a cell's token and cannot be touched. Nothing can be dropped on them.</summary>
public abstract class UntouchableToken : BaseToken
{
    public override bool CanBeMerged => false;
    public override bool IsActive => false;
    public override bool IsHintAvailable => false;
    public override bool CanDrag => false;
    public override bool CanClick => false;
}
