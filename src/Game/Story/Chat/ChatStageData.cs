using Velmoran.AssetManagement;

namespace Lumora.Story;

public sealed class ChatStageData : BaseStageData
{
    /// <summary>Loaded on its own, so that a broken script stops the story's loading and is not taken for a missing one.</summary>
    [Stored] private AssetReference _project = new();

    public AssetReference ProjectReference => _project;
    /// <summary>While the story is loaded.</summary>
    public DialogueProject? Project { get; private set; }

    public override void AddStages(EpisodeConfig episode)
    {
        episode.AddStage(new PhoneChatStage(episode, this));
        episode.AddStage(new CheckPointStage(episode));
    }

    public override async Task Load()
    {
        if (_project.IsValid)
            Project = await Assets.LoadAsync<DialogueProject>(_project, cancellationToken: Game.Running) ?? throw new InvalidKeyException($"There is no script \"{_project}\"");
    }

    public override void Unload()
    {
        Assets.Unload(Project);
        Project = null;
    }
}
