namespace Lumora.Events;

/// <summary>The look of the button at home for the event with its own board.</summary>
public class BaseAdditionalGridEventBadgeContent : BaseEventButtonContent;
