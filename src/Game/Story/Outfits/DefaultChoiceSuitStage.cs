/*
 * Opens the outfit choice on the scene already showing: IntroAnimation plays the scene's suit
 * transition or sets Nola idle, then hands over to the base intro.
 */
using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>The choice of an outfit on the episode's own scene.</summary>
public sealed class DefaultChoiceSuitStage(EpisodeConfig episode, ChoiceSuitStageData data) : BaseChoiceSuitStage(episode, data)
{
    protected override BaseNolaView? Nola => Episode.SceneAs<BaseEpisodeScene>()?.Nola?.NolaView;

    protected override async Task IntroAnimation()
    {
        // A scene of another type goes idle even when the transition is asked for.
        if (Data.ShowTransition && Episode.SceneAs<DefaultEpisodeScene>() is { } scene)
            await scene.TransitionToChangeSuit().WaitAsync(Episode.WhileLoaded);
        else
            Nola?.Idle();
        await base.IntroAnimation();
    }
}
