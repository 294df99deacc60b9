namespace Lumora.Merge;

/// <summary>
/// What orders need of features that the game does not have yet, each with the answer that holds without them. When a
/// feature comes, its callers ask it directly and its line here goes.
/// </summary>
public static class OrderSeams
{
}
