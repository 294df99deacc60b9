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

    /// <summary>Gives Nola a new player's look with one of the outfits, including those that only stories give.</summary>
    public static void Dress(string outfit)
    {
        var set = Resources.Load<SkinSetData>("Looks/Sets/" + outfit) ?? throw new ArgumentException($"There is no outfit {outfit}");
        SkinManager.InitFirstSession();
        set.ApplyTo(SkinModificationBuilder.Current);
    }

    /// <param name="episode">The name of the episode's folder, such as "1_1".</param>
    public static BaseEpisodeScene Load(string episode)
    {
        var address = $"Episodes/{episode}/Scene";
        var template = Resources.Load<SceneObject>(address)
            ?? new AssetStore([new AssetFolder(Path.Combine(TrialContent.WorkingCopy, "Remote"))], Resources.Store).Load<SceneObject>(address)
            ?? throw new FileNotFoundException($"There is no template {address}.");
        return template.Copy().Get<BaseEpisodeScene>()!;
    }

    public static async Task Start(BaseEpisodeScene scene, int stage = BaseEpisodeScene.FromTheStart)
    {
        await scene.Preload();
        scene.Init(StoryOf(scene), stage);
    }

    /// <summary>The story of the scene, which knows the costumes, or null.</summary>
    private static EpisodeConfig? StoryOf(BaseEpisodeScene scene) =>
        scene.Get<Cast>()?.Staging is { } staging && AssetStore.AddressOf(staging)?.Split('/') is ["Episodes", var episode, _]
            ? Resources.Load<EpisodeConfig>($"Stories/EpisodeStory_{episode}")
            : null;

    /// <summary>Sets the places of the right answers, as if an episode with these choices had been built.</summary>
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

    /// <summary>Plays what comes before a shot, so that it can begin.</summary>
    public static async Task LeadTo(BaseEpisodeScene scene, Shot shot)
    {
        if (shot.Name[0] is not ('L' or 'R' or 'A'))
            return;
        var answer = shot.IsReaction ? shot.Name[..^Shot.Reaction.Length] : shot.Name;
        await PlayAlone(scene, "Intro" + answer[^1]);
        if (shot.IsReaction)
            await Play(scene, answer);
    }

    /// <summary>Plays one shot. A later choice begins as its slice does, with Nola in what the story has put on her by then.</summary>
    public static Task PlayAlone(BaseEpisodeScene scene, string shot, Action? onReaction = null) =>
        shot is "Intro2" or "Intro3" && scene is DefaultEpisodeScene sliced ? sliced.IntroByStage(shot[^1] - '0') : Play(scene, shot, onReaction);

    /// <summary>The length in seconds of what the shot's operation plays before it: the market's opening comes with its first intro.</summary>
    public static float LeadOf(BaseEpisodeScene scene, string shot) =>
        scene is EpisodeScene_4_1 && shot == "Intro1" ? scene.Get<Cast>()!.Staging!.FindShot("Suit")!.Length : 0;

    /// <summary>Runs the scene's operation for a shot of its staging.</summary>
    public static Task Play(BaseEpisodeScene scene, string shot, Action? onReaction = null)
    {
        if (shot != Shot.Start)
            return scene is EpisodeScene_0_3 ride ? Play(ride, shot) : Play((DefaultEpisodeScene)scene, shot, onReaction);
        scene.Restart();
        return Task.CompletedTask;
    }

    private static Task Play(EpisodeScene_0_3 scene, string shot) => shot switch
    {
        "Intro0" => scene.Intro(),
        "L0" => scene.Champain(),
        "L0Reaction" => scene.ChampainReaction(),
        "R0" => scene.Shaker(),
        "R0Reaction" => scene.ShakerReaction(),
        "Intro1" => scene.TransitionToStage2(),
        "L1" => scene.ButtonFail(),
        "L1Reaction" => scene.ButtonFailReaction(),
        "R1" => scene.ButtonWin(),
        "R1Reaction" => scene.ButtonWindReaction(),
        _ => throw new ArgumentException($"There is no shot {shot}"),
    };

    private static Task Play(DefaultEpisodeScene scene, string shot, Action? onReaction) => shot switch
    {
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
