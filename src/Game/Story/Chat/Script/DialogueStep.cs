namespace Lumora.Story;

/// <summary>One step in a node of a chat's script.</summary>
public abstract record DialogueStep
{
    public sealed record Say(DialogueLine Line) : DialogueStep;
    public sealed record Command(string Name, string Argument) : DialogueStep;
    public sealed record Jump(string Node) : DialogueStep;
    /// <summary>A step that offers the player a set of answers. After the chosen answer's own steps the node goes on below the set.</summary>
    public sealed record Choice(IReadOnlyList<Option> Options) : DialogueStep;

    public sealed record Option(DialogueLine Line, IReadOnlyList<DialogueStep> Body);
}
