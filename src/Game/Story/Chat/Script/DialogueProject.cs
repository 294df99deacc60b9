namespace Lumora.Story;

/// <summary>The script of one chat, read from a ".dialogue" file.</summary>
public sealed class DialogueProject(IReadOnlyDictionary<string, IReadOnlyList<DialogueStep>> nodes) : EngineObject
{
    public const string StartNode = "Start";
    public const string Complete = "Complete", Fail = "Fail", Checkpoint = "Checkpoint", SetTime = "SetTime";

    public IReadOnlyDictionary<string, IReadOnlyList<DialogueStep>> Nodes => nodes;

    /// <summary>Lets the game read ".dialogue" files. It is called before the first scene.</summary>
    public static void AddLoader() => Resources.AddLoader(".dialogue", static file => DialogueReader.Read(file.Text, file.Name));
}
