namespace Lumora.Story;

/// <summary>The arrow from one card to the next.</summary>
public sealed class EpisodeListElementSeparator : ListElement;
