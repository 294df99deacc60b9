namespace Lumora.Story;

/// <summary>What somebody says, or an answer that the player may choose.</summary>
/// <param name="Text">Without the speaker's name.</param>
/// <param name="Metadata">The tags behind the line, such as "emotion:Happy".</param>
/// <param name="TextId">Tells it from all other lines, also from those with the same words.</param>
public sealed record DialogueLine(string Text, string? CharacterName = null, IReadOnlyList<string>? Metadata = null, string TextId = "");
