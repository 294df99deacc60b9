namespace Lumora.Merge;

/// <summary>A token in a locked area of the board. It is invisible, and nothing can be dropped on it or merged with it.</summary>
public sealed class TokenHidden : UntouchableToken;
