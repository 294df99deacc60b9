/*
 * Gives the bubble lesson its texts and reports its start and its end to analytics.
 */
using Lumora.Localization;

namespace Lumora.Tutorials;

public class BubbleTutorialRunner : BaseBubbleTutorialRunner
{
    private static readonly AnalyticsHelper Analytics = new(TutorialName.Merge_bubble);

    public override TutorialId Id => TutorialId.Bubble;
    protected override string HighlightMessage => Texts.MessageBox.Tutorials.LookABubble;
    protected override string PopMessage => Texts.MessageBox.Tutorials.HereSomeGems;

    /// <summary>
    /// FireworkBubbleTutorialRunner inherits this and OnCompleted, so its lesson is reported under
    /// the same Merge_bubble steps.
    /// </summary>
    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Merge_bubble_triggered);
    }

    public override void OnCompleted()
    {
        base.OnCompleted();
        Analytics.Step(TutorialStepName.Merge_bubble_completed);
    }
}
