using Lumora.Tutorials;

namespace Lumora.Data;

public sealed class GameSettings
{
    public float EpisodeTimeScale = 1;
    /// <summary>Whether a failed stage of a story is always retried. Otherwise the player is first offered to rescue Nola for a video, if one is
    /// available.</summary>
    public bool KeepCurrentStageOnFail = true;
    public bool RemoveWrongChoices = true;
    /// <summary>The id of the episode until whose completion the player rescues Nola for free instead of for a video. If it is empty, no rescue is
    /// free.</summary>
    public string FreeSaveHersUntilEpisode = "";
    public InterstitialsConfig InterstitialsConfig = new();
    public OverMergeSettings OverMergeSettings = new();
}

/// <summary>Settings for when the board tries to show an advertisement.</summary>
public sealed class InterstitialsConfig
{
    /// <summary>The number of taps that cost a generator's charge after which an advertisement is due.</summary>
    public int TapsOnTokenToDisplayInter = 10;
    /// <summary>How long the board must have been open before idling counts, in seconds.</summary>
    public int MergeIdleSetupTime = 30;
    /// <summary>How long the board must stay unchanged to count as idle, in seconds.</summary>
    public int MergeIdleTime = 3;
}

/// <summary>Settings of the lock that keeps new players from merging away tokens that an order needs.</summary>
public sealed class OverMergeSettings
{
    public bool IsOverMergeEnabled;
    public TutorialId TutorialWhichDisablesOverMerge;
}
