namespace Lumora;

/// <summary>For a popup that several places ask for. A request is refused if the popup is no longer due when its turn comes.</summary>
public sealed class DueViewParam(Func<bool> isDue) : ViewParam
{
    public override bool Enabled => isDue();
}
