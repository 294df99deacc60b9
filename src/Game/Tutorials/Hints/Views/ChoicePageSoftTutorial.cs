/*
 * While a lesson runs, builds one hint whose hand presses the correct, active options in turn; the
 * delay restarts on a button click and whenever the page raises BarShowed.
 */
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The hints of a story's choices: while a lesson runs, the hand points at the right answers.</summary>
public sealed class ChoicePageSoftTutorial : BasePageSoftTutorial<ChoicesPage>
{
    private ChoicesPage? _subscribed;

    public ChoicePageSoftTutorial()
    {
        RestartOnButtonClick = true;
        ActionsList = [TutorialChoices];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    protected override void Subscribe()
    {
        base.Subscribe();
        _subscribed = Page;
        // ShowHint does not set the delay again when no builder applies, so a delay that ran out
        // before the panel was shown, or while it was locked, needs this event or a click.
        _subscribed?.BarShowed += Restart;
    }

    protected override void UnSubscribe()
    {
        base.UnSubscribe();
        _subscribed?.BarShowed -= Restart;
    }

    private BaseSoftTutorialAction? TutorialChoices() =>
        TutorialController.IsRunning ? Choices(static option => option is { IsActiveAndEnabled: true, Data.IsCorrect: true }) : null;

    private BaseSoftTutorialAction? Choices(Func<ChoicesItemView, bool> filter) => Page is { ChoicesPanel: { IsShowed: true, IsLocked: false } panel }
        ? new DoPointManyAction(panel.Transform, [.. panel.Items.Where(filter).Select(static option => option.Button.Transform)])
        : null;
}
