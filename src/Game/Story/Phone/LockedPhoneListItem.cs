namespace Lumora.Story;

/// <summary>The row of somebody whom the player has yet to meet. All these rows look the same.</summary>
public sealed class LockedPhoneListItem : BasePhoneListItem;
