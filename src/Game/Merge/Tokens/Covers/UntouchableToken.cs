namespace Lumora.Merge;

/// <summary>The base of tokens that cover what their cell holds, and take neither touch nor drop.</summary>
public abstract class UntouchableToken : BaseToken
{
    public override bool CanBeMerged => false;
    public override bool IsActive => false;
    public override bool IsHintAvailable => false;
    public override bool CanDrag => false;
    public override bool CanClick => false;
}
