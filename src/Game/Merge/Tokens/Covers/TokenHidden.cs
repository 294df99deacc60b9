namespace Lumora.Merge;

/// <summary>
/// A token under a grid lock. It shows nothing and answers nothing; the lock lies over it. Otherwise a drop beside the
/// edge of a lock could merge with what nobody can see.
/// </summary>
public sealed class TokenHidden : UntouchableToken;
