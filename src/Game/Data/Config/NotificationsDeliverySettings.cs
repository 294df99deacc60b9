namespace Lumora.Data;

/// <summary>The hours in which reminders may come, and the time between them.</summary>
public sealed class NotificationsDeliverySettings
{
    /// <summary>The time of day from which on reminders may come, such as "10:00".</summary>
    public string NotificationsStartTime = "";
    public string NotificationsEndTime = "";
    /// <summary>The minutes from the moment when the player leaves until the first reminder may come. <see cref="NotificationsFollowUp2"/> are those
    /// between two reminders.</summary>
    public int NotificationsFollowUp1;
    public int NotificationsFollowUp2;
}
