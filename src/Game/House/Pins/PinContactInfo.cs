namespace Lumora.House;

/// <summary>The corners of a pin at which its discount badge has room, the best first.</summary>
public sealed record PinContactInfo(RoomObjectPin Owner, IReadOnlyList<Anchor> ValidAnchors);
