using Velmoran.AssetManagement;

namespace Lumora.Story;

public sealed class ChatStageData : BaseStageData
{
    /// <summary>
    /// The chat's script. It is loaded on its own, so that a broken script stops the story's loading and is not taken for a missing one.
    /// </summary>
    [Stored] private AssetReference _project = new();

    /// <summary>The chat's script, while the story is loaded.</summary>
    public DialogueProject? Project { get; private set; }

    public override void AddStages(EpisodeConfig episode)
    {
        episode.AddStage(new PhoneChatStage(episode, this));
        episode.AddStage(new CheckPointStage(episode));
    }

    public override async Task Load()
    {
        if (!_project.IsValid)
            return;
        Project = await Assets.LoadAsync<DialogueProject>(_project, cancellationToken: Game.Running)
            ?? throw new InvalidKeyException($"There is no script \"{_project}\"");

        // The pictures are drawn behind the splash, because the first message of each speaker would stutter otherwise.
        Resources.Prepare(Game.Running, "Phone").Forget();
        var speakers = Project.Nodes.Values.SelectMany(static steps => steps).OfType<DialogueStep.Say>().Select(static say => say.Line.Person());
        foreach (var speaker in speakers.Append(Person.Nola).Distinct())
            speaker.Config()?.SkeletonData?.DefaultSkin.Prepare();
    }

    public override void Unload()
    {
        Assets.Unload(Project);
        Project = null;
    }
}
