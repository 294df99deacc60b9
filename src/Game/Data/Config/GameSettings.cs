using Lumora.Tutorials;

namespace Lumora.Data;

public sealed class GameSettings
{
    public float EpisodeTimeScale = 1;
    /// <summary>Off: a failed episode offers a rescue for a video, if there is one, in place of the retry.</summary>
    public bool KeepCurrentStageOnFail = true;
    public bool RemoveWrongChoices = true;
    /// <summary>Rescues are free until this episode is completed. Empty: never.</summary>
    public string FreeSaveHersUntilEpisode = "";
    public InterstitialsConfig InterstitialsConfig = new();
    public OverMergeSettings OverMergeSettings = new();
}

/// <summary>When the board tries to show an ad.</summary>
public sealed class InterstitialsConfig
{
    /// <summary>Taps that cost a charge.</summary>
    public int TapsOnTokenToDisplayInter = 10;
    /// <summary>Seconds on the board before idling counts.</summary>
    public int MergeIdleSetupTime = 30;
    /// <summary>Seconds without a change on the board.</summary>
    public int MergeIdleTime = 3;
}

/// <summary>The lock that keeps beginners from merging away what an order needs.</summary>
public sealed class OverMergeSettings
{
    public bool IsOverMergeEnabled;
    public TutorialId TutorialWhichDisablesOverMerge;
}
