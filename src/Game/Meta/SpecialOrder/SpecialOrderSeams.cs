using Lumora.Story;

namespace Lumora.Meta;

/// <summary>What the special order needs of a downloader of episodes, with the answers that hold while every story ships with the game.</summary>
public static class SpecialOrderSeams
{
    public static Func<string, Task<bool>> IsDownloaded { get; set; } = static id => Task.FromResult(EpisodeStorage.FindConfig(id) != null);
    public static Action<string> Add { get; set; } = static _ => { };
}
