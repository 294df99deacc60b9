using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>
/// The first stage of an episode's second or later slice. It brings the scene as the earlier stages have left it, and plays the intro of the slice's
/// first choice.
/// </summary>
public sealed class PreloadSlicedEpisodeStage(EpisodeConfig episode, int stage) : PreloadEpisodeStage(episode)
{
    public int Stage => stage;

    protected override async Task Play()
    {
        var run = Episode.WhileLoaded;
        await Episode.SceneLoader!.Load(withInit: false).WaitAsync(run);
        var scene = Episode.SceneAs<DefaultEpisodeScene>() ?? throw new InvalidOperationException($"The scene of {Episode.Id} cannot be played in slices");
        scene.Init(Episode, stage);
        if (scene.Nola != null)
            Dress(scene.Nola.NolaView);
        scene.InitIntro(stage);
        scene.Move($"Stage{stage - 1}");
        Follow(EmptyPage.Reveal());
        if (DefaultEpisodeScene.HasStage(stage))
            await scene.IntroByStage(stage).WaitAsync(run);
        OnComplete();
    }

    private void Dress(BaseNolaView nola)
    {
        if (Episode.GetSkin(NarrativeDataManager.GetSkinId(Episode)) is { } outfit)
            nola.SetSkin(ChoiceSkinPage.GetChangedSkin(outfit)).Forget();
        if (!NarrativeDataManager.HasAdditionalSkin(Episode))
            return;

        var look = SkinModificationBuilder.Current;
        if (Episode.GetAdditionTo(look) is not { } addition)
            return;
        addition.ApplyTo(look);
        nola.SetSkin(look, useHeadVfx: true).Forget();
    }
}
