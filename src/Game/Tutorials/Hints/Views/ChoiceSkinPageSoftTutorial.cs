/*
 * Points the hand in turn at one button of each active card while the panel is shown; a button
 * click hides the hint and starts the delay again.
 */
using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>The hints of the outfit choice: the hand points at each of the outfits.</summary>
public sealed class ChoiceSkinPageSoftTutorial : BasePageSoftTutorial<ChoiceSkinPage>
{
    public ChoiceSkinPageSoftTutorial()
    {
        RestartOnButtonClick = true;
        ActionsList = [Choices];
    }

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    /// <summary>
    /// OfType also drops null references, so a card without the button that the current flow uses
    /// is skipped.
    /// </summary>
    private BaseSoftTutorialAction? Choices() => Page is { Panel: { IsShowed: true } panel }
        ? new DoPointManyAction(panel.Transform, [.. panel.OptionButtons
            .Where(static card => card.IsActiveAndEnabled)
            .Select(static card => ConstantsConfig.IsDefaultFlow ? card.Button : card.PreviewButton)
            .OfType<Component>()
            .Select(static button => button.Transform)])
        : null;
}
