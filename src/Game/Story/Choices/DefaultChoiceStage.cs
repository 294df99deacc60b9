namespace Lumora.Story;

/// <summary>
/// A choice in an episode with the standard scene. The scene plays the choices 1 to 3, and any other choice only offers its options.
/// </summary>
public class DefaultChoiceStage(EpisodeConfig episode, ChoiceStageViewModel data, int index) : BaseChoiceStage<DefaultEpisodeScene>(episode, data, index)
{
    private DefaultEpisodeScene.Operations? Acting => Scene?.OperationsOf(Index);

    public override void PreRestart(bool save)
    {
        base.PreRestart(save);
        Acting?.PreRestart();
    }

    public override async Task Restart(bool save)
    {
        AllowFastForward(true);
        if (Acting is { } acting)
            await acting.Restart().WaitAsync(Episode.WhileLoaded);
        AllowFastForward(false);
        await base.Restart(save);
    }

    protected override Task IntroAnimation() => Acting?.Intro() ?? Task.CompletedTask;
    protected override Task Animation(int index, Action reaction) => Acting?.Answers[index](reaction) ?? Task.CompletedTask;
}

/// <summary>
/// The first choice of an episode's second or later slice. Its intro is left out, because <see cref="PreloadSlicedEpisodeStage"/> has just played it.
/// </summary>
public sealed class SkippedIntroChoiceStage(EpisodeConfig episode, ChoiceStageViewModel data, int index) : DefaultChoiceStage(episode, data, index)
{
    protected override Task IntroAnimation() => Task.CompletedTask;
}
