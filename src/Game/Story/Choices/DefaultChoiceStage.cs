namespace Lumora.Story;

/// <summary>A choice on the standard scene, which acts for the choices 1 to 3. Any other choice offers its options and plays nothing.</summary>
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

/// <summary>The first choice of a later slice, whose intro <see cref="PreloadSlicedEpisodeStage"/> has just played.</summary>
public sealed class SkippedIntroChoiceStage(EpisodeConfig episode, ChoiceStageViewModel data, int index) : DefaultChoiceStage(episode, data, index)
{
    protected override Task IntroAnimation() => Task.CompletedTask;
}
