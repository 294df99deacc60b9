namespace Lumora.Events;

/// <summary>The look of the event's button at home.</summary>
public class BaseAdditionalGridEventBadgeContent : BaseEventButtonContent;
