using Lumora.Localization;

namespace Lumora.Tutorials;

/// <summary>The day's first helper, in a bubble.</summary>
public sealed class PowerupBubbleTutorialRunner : BaseBubbleTutorialRunner
{
    public override TutorialId Id => TutorialId.PowerupBubble;
    protected override string HighlightMessage => Texts.MessageBox.Tutorials.PowerupBubbleHighlight;
    protected override string PopMessage => Texts.MessageBox.Tutorials.PowerupBubbleMessage;
}
