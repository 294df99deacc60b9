namespace Lumora.Merge;

/// <summary>A token in a locked area, under the area's cover. It shows nothing and takes neither touch nor drop, so that nothing merges with a token
/// that the player cannot see.</summary>
public sealed class TokenHidden : UntouchableToken;
