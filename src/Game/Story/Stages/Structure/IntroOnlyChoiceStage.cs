namespace Lumora.Story;

/// <summary>The last stage of an episode's slice. It plays the intro of the stage with which the next slice will begin.</summary>
public sealed class IntroOnlyChoiceStage(EpisodeConfig episode, int index) : BaseStage(episode)
{
    public int Index => index;

    public override void Start() => Follow(Play());

    private async Task Play()
    {
        if (Episode.SceneAs<DefaultEpisodeScene>()?.OperationsOf(index) is { } acting)
            await acting.Intro().WaitAsync(Episode.WhileLoaded);
        OnComplete();
    }
}
