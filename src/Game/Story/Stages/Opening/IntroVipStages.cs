/*
 * Plays two choices in the same limousine scene. The base class fixes the order in which an answer
 * is acted out, and the two subclasses supply the scene's animations for answers 0 and 1, along
 * with their own intro and restart. Only the first choice loads the scene and opens the page, so
 * the second relies on a scene that is already there.
 */
namespace Lumora.Story;

/// <summary>A choice in the limousine. The verdict is shown between what Nola does and what comes of it.</summary>
public abstract class IntroVipStage(EpisodeConfig episode, ChoiceStageViewModel data, int index) : BaseChoiceStage<EpisodeScene_0_3>(episode, data, index)
{
    protected override async Task Animation(int index, Action reaction)
    {
        await AnimationBegin(index);
        // The callback is not awaited, so the closing animation starts as soon as it returns. If
        // the opening animation throws, neither of them runs.
        reaction();
        await AnimationEnd(index);
    }

    protected abstract Task AnimationBegin(int index);
    protected abstract Task AnimationEnd(int index);
}

/// <summary>The choice of a drink in the limousine.</summary>
public sealed class IntroVipStage1(EpisodeConfig episode, ChoiceStageViewModel data, int index) : IntroVipStage(episode, data, index)
{
    public override void PreRestart(bool save)
    {
        base.PreRestart(save);
        Scene!.PreRestart1();
    }

    public override async Task Restart(bool save)
    {
        // Cancelling the token ends only this wait, with an exception that skips the base restart
        // and that StageController.Guard does not count as a broken stage.
        await Scene!.Restart1().WaitAsync(Episode.WhileLoaded);
        await base.Restart(save);
    }

    protected override async Task IntroAnimation()
    {
        await LoadSceneAndOpenPage();
        await Scene!.Intro();
    }

    /// <summary>
    /// The index here is the answer's and hides the constructor's. Numbers other than 0 and 1
    /// finish at once, so the reaction still runs.
    /// </summary>
    protected override Task AnimationBegin(int index) => index switch
    {
        0 => Scene!.Champain(),
        1 => Scene!.Shaker(),
        _ => Task.CompletedTask,
    };

    protected override Task AnimationEnd(int index) => index switch
    {
        0 => Scene!.ChampainReaction(),
        1 => Scene!.ShakerReaction(),
        _ => Task.CompletedTask,
    };
}

/// <summary>The choice between two buttons in the limousine, of which one opens the roof.</summary>
public sealed class IntroVipStage2(EpisodeConfig episode, ChoiceStageViewModel data, int index) : IntroVipStage(episode, data, index)
{
    public override void PreRestart(bool save)
    {
        base.PreRestart(save);
        Scene!.PreRestart2();
    }

    public override async Task Restart(bool save)
    {
        await Scene!.Restart2().WaitAsync(Episode.WhileLoaded);
        await base.Restart(save);
    }

    protected override Task IntroAnimation() => Scene!.TransitionToStage2();

    protected override Task AnimationBegin(int index) => index switch
    {
        0 => Scene!.ButtonFail(),
        1 => Scene!.ButtonWin(),
        _ => Task.CompletedTask,
    };

    protected override Task AnimationEnd(int index) => index switch
    {
        0 => Scene!.ButtonFailReaction(),
        1 => Scene!.ButtonWindReaction(),
        _ => Task.CompletedTask,
    };
}
