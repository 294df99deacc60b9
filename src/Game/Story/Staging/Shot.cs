namespace Lumora.Story;

/// <summary>An intro, an answer or a whole clip. It begins as the shot before it ended, whatever the player saw last.</summary>
public sealed class Shot(string name, float length, bool loses)
{
    public const string Start = "Start";
    /// <summary>The only shot of a cartoon's clip.</summary>
    public const string Clip = "Clip";
    /// <summary>Ends the name of an answer's second half.</summary>
    public const string Reaction = "Reaction";

    public string Name => name;
    public string LoopName => name + "Loop";
    public float Length => length;
    public bool Loses => loses;
    /// <summary>It shows what comes of an answer, after the verdict.</summary>
    public bool IsReaction => name.EndsWith(Reaction, StringComparison.Ordinal);

    public Dictionary<Role, Act> Acts { get; } = [];
    public SoundClip? Sound { get; set; }
    /// <summary>Heard after an intro, while the player chooses.</summary>
    public SoundClip? Waiting { get; set; }
}
