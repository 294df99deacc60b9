namespace Lumora.Story;

/// <summary>Something that a person says, or an answer that the player may choose.</summary>
/// <param name="Text">The text or its key, without the speaker's name.</param>
/// <param name="Metadata">The tags behind the line, such as "emotion:Happy".</param>
/// <param name="TextId">Identifies the line, even among lines with the same words.</param>
public sealed record DialogueLine(string Text, string? CharacterName = null, IReadOnlyList<string>? Metadata = null, string TextId = "");
