using System.Reflection;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>Makes stories whose stages are given by the test.</summary>
public static class TrialStory
{
    private sealed class Given(Func<EpisodeConfig, IStage[]> make) : CustomStoryStages
    {
        public override void InitStages(EpisodeConfig episode, List<IStage> stages, BaseStageData?[] datas) => stages.AddRange(make(episode));
    }

    private sealed class EndlessStage(EpisodeConfig episode) : BaseStage(episode)
    {
        public override void Start() => Fade.Hide(0).Forget();
    }

    public static EpisodeConfig Of(Func<EpisodeConfig, IStage[]> stages, string id = "Trial")
    {
        var story = new EpisodeConfig();
        Json.Overwrite(story, $$"""{ "_id": "{{id}}" }""");
        typeof(EpisodeConfig).GetField("_customStoryStages", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(story, new Given(stages));
        return story;
    }

    /// <summary>Makes a story that the settings list with so many slices.</summary>
    public static EpisodeConfig Listed(string id, int slices, int playing = -1)
    {
        EpisodeConfigs.Instance.FromJson($$"""{ "_configs": { "_dictionary": [["{{id}}", { "_slices": [{{string.Join(',', Enumerable.Repeat(1, slices))}}] }]] } }""");
        var story = new EpisodeConfig { SliceIndex = playing };
        Json.Overwrite(story, $$"""{ "_id": "{{id}}", "_person": "Brad" }""");
        return story;
    }

    /// <summary>Takes the retry or the free rescue after a failed stage. Done when its popup has closed.</summary>
    public static async Task TryAgain(this Player player)
    {
        await Wait.Until(static () => BasePopup.Top is (RetryEpisodePopup or SaveHerPopup) and { ViewState: ViewState.Opened }, Game.Running);
        await player.Tap(BasePopup.Top is SaveHerPopup ? "Free" : "Retry");
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
    }

    /// <summary>Makes an episode on the first one's scene, with its outfits.</summary>
    /// <param name="stages">The stages as letters: C is the first episode's chat, O an outfit stage, and 1 to 3 are that episode's choices.</param>
    public static EpisodeConfig FunRun(string stages, string id = "Trial")
    {
        var story = new EpisodeConfig();
        var datas = stages.Select(static stage => stage switch { 'O' => "\"Episodes/OutfitStage\"", 'C' => "\"Episodes/1_1/ChatStage\"", _ => $"\"Episodes/1_1/Choice{stage}\"" });
        Json.Overwrite(story, $$"""
            {
              "_id": "{{id}}", "_isEpisode": true, "_sceneReference": "Episodes/1_1/Scene", "_dataReferences": [{{string.Join(", ", datas)}}],
              "_choiceSuitSkinDataset": ["Looks/Sets/Tracksuit", "Looks/Sets/Tennis", "Looks/Sets/Cyclist", "Looks/Sets/Baker"]
            }
            """);
        return story;
    }

    /// <summary>Confirms the popup at the end of a story.</summary>
    public static async Task Celebrate(this Player player)
    {
        await Wait.Until(static () => BasePopup.Top is StoryCompletePopup { ViewState: ViewState.Opened }, Game.Running);
        await player.Tap("Ok");
    }

    /// <summary>Runs a story that shows nothing and never ends. Done when it runs.</summary>
    public static Task Hold()
    {
        StoryManager.RunStory(Of(static episode => [new EndlessStage(episode)]), -1);
        return Wait.Until(static () => StoryManager.IsRunning && Fade.Progress is null, Game.Running);
    }
}
