namespace Lumora.Story;

/// <summary>A place on the stage or, with a holder, so far from that one's origin or bone.</summary>
/// <param name="IsFixed">What is there also turns, grows, mirrors and fades with its holder.</param>
/// <param name="Grip">The point of the bone from which it is measured, and <paramref name="Turn"/> the direction there.</param>
public readonly record struct Spot(Vector2 At, Role? Holder = null, string? Bone = null, bool IsFixed = false, Vector2 Grip = default, float Turn = 0);
