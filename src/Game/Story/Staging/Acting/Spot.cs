namespace Lumora.Story;

/// <summary>A place on the stage of an episode's scene. With a holder it is measured from the holder's origin or from one of its bones.</summary>
/// <param name="IsFixed">Whether a thing at this spot also turns, grows, mirrors and fades with its holder.</param>
/// <param name="Grip">The point of the bone from which the spot is measured. <paramref name="Turn"/> is the direction there, in degrees.</param>
public readonly record struct Spot(Vector2 At, Role? Holder = null, string? Bone = null, bool IsFixed = false, Vector2 Grip = default, float Turn = 0);
