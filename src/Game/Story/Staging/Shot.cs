namespace Lumora.Story;

/// <summary>
/// One section of an episode's staging: an intro, an answer, or a cartoon's whole clip. It begins as the section before it ended, whatever the player
/// saw last.
/// </summary>
public sealed class Shot(string name, float length, bool loses)
{
    /// <summary>The name of the shot that is seen behind the outfit cards.</summary>
    public const string Start = "Start";
    /// <summary>The name of the only shot in a cartoon's clip.</summary>
    public const string Clip = "Clip";
    /// <summary>The ending of a shot's name that marks the second half of an answer.</summary>
    public const string Reaction = "Reaction";

    public string Name => name;
    public string LoopName => name + "Loop";
    public float Length => length;
    public bool Loses => loses;
    /// <summary>Whether the shot is the second half of an answer, which shows what comes of it after the verdict.</summary>
    public bool IsReaction => name.EndsWith(Reaction, StringComparison.Ordinal);

    public Dictionary<Role, Act> Acts { get; } = [];
    public SoundClip? Sound { get; set; }
    /// <summary>The sound that is heard after an intro, while the player chooses.</summary>
    public SoundClip? Waiting { get; set; }
}
