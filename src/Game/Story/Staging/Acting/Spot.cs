namespace Lumora.Story;

/// <summary>A place on the stage or, with a holder, so far from that one's origin or bone.</summary>
/// <param name="IsFixed">What is there also turns, grows, mirrors and fades with its holder.</param>
/// <param name="Turn">From the bone's direction.</param>
public readonly record struct Spot(Vector2 At, Role? Holder = null, string? Bone = null, bool IsFixed = false, float Turn = 0);
