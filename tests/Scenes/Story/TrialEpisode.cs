using Lumora.Heroine;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>An episode's scene without its story: no stages, no pages.</summary>
public static class TrialEpisode
{
    internal static GameOptions Options => new()
    {
        Seed = 1,
        ContentFolders = [.. new GameOptions().ContentFolders, TrialContent.WorkingCopy],
        BeforeFirstScene = Startup.BeforeFirstScene,
        AfterFirstScene = [static () => Resources.Load<SceneObject>("UI/Cameras")!.Copy(), .. Startup.AfterFirstScene],
    };

    /// <summary>A new player's heroine, in one of the sets.</summary>
    public static void Dress(string outfit)
    {
        SkinManager.InitFirstSession();
        SkinManager.SetData(outfit).ApplyTo(SkinModificationBuilder.Current);
    }

    /// <param name="episode">The name of its folder, as "1_1".</param>
    public static DefaultEpisodeScene Load(string episode)
    {
        var address = $"Episodes/{episode}/Scene";
        var template = Resources.Load<SceneObject>(address)
            ?? new AssetStore([new AssetFolder(Path.Combine(TrialContent.WorkingCopy, "Remote"))], Resources.Store).Load<SceneObject>(address)
            ?? throw new FileNotFoundException($"There is no template {address}.");
        return template.Copy().Get<DefaultEpisodeScene>()!;
    }

    public static async Task Start(DefaultEpisodeScene scene, int stage = BaseEpisodeScene.FromTheStart)
    {
        await scene.Preload();
        scene.Init(null, stage);
    }

    /// <summary>As if an episode with these choices had been built: the place of each one's first right answer.</summary>
    public static void SetRightAnswers(params IEnumerable<int> places)
    {
        EpisodeConfig.ChoicesStageDatas.Clear();
        foreach (var place in places)
        {
            var data = new ChoicesStageData();
            Json.Overwrite(data, $$"""{ "_choices": [{{string.Concat(Enumerable.Repeat("{}, ", place))}}{ "_isCorrect": true }] }""");
            EpisodeConfig.ChoicesStageDatas.Add(data);
        }
    }

    /// <summary>The scene's operation for a shot of its staging.</summary>
    public static Task Play(DefaultEpisodeScene scene, string shot, Action? onReaction = null)
    {
        if (shot == Shot.Start)
            scene.Restart();
        return shot switch
        {
            Shot.Start => Task.CompletedTask,
            "Suit" => scene.TransitionToChangeSuit(),
            "Intro1" => scene.Intro1(),
            "Intro2" => scene.Intro2(),
            "Intro3" => scene.Intro3(),
            "L1" => scene.ActionL1(onReaction),
            "L2" => scene.ActionL2(onReaction),
            "L3" => scene.ActionL3(onReaction),
            "R1" => scene.ActionR1(onReaction),
            "R2" => scene.ActionR2(onReaction),
            "R3" => scene.ActionR3(onReaction),
            "AD1" => scene.ActionAD1(onReaction),
            "AD2" => scene.ActionAD2(onReaction),
            "AD3" => scene.ActionAD3(onReaction),
            _ => throw new ArgumentException($"There is no shot {shot}"),
        };
    }
}
