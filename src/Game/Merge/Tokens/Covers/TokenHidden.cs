namespace Lumora.Merge;

/// <summary>A token in a locked area. It shows nothing and takes no drop, so that nothing merges with what the player cannot see.</summary>
public sealed class TokenHidden : UntouchableToken;
