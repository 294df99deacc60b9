using Lumora.Story;

namespace Lumora.Tests;

/// <summary>A stage that notes the calls it gets, and ends when the test says so.</summary>
public sealed class NotedStage(EpisodeConfig episode, string name, List<string> heard) : BaseStage(episode)
{
    public override bool IsInProgressBar => true;

    public void Win() => OnComplete();
    public void Lose() => OnFailed();

    public override void Start() => heard.Add($"{name} start");
    public override void PreRestart(bool save) => heard.Add($"{name} prepare {save}");
    public override void Rollback() => heard.Add($"{name} back");

    public override Task Restart(bool save)
    {
        heard.Add($"{name} restart {save}");
        return Task.CompletedTask;
    }
}
