namespace Lumora.Story;

/// <summary>Somebody whom the player has yet to meet. All look the same.</summary>
public sealed class LockedPhoneListItem : BasePhoneListItem;
