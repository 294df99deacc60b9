namespace Lumora.Story;

/// <summary>What somebody says, or an answer that the player may choose.</summary>
/// <param name="Text">Without the speaker's name.</param>
/// <param name="Metadata">The tags behind the line, such as "emotion:Happy".</param>
public sealed record DialogueLine(string Text, string? CharacterName = null, IReadOnlyList<string>? Metadata = null);
