using Lumora.Localization;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first bubble that holds one of the day's helpers.</summary>
public sealed class PowerupBubbleTutorialRunner : BaseBubbleTutorialRunner
{
    public override TutorialId Id => TutorialId.PowerupBubble;
    protected override string HighlightMessage => Texts.MessageBox.Tutorials.PowerupBubbleHighlight;
    protected override string PopMessage => Texts.MessageBox.Tutorials.PowerupBubbleMessage;
}
