namespace Lumora.Data;

/// <summary>The hours in which reminders may come, and how far apart.</summary>
public sealed class NotificationsDeliverySettings
{
    /// <summary>As "10:00".</summary>
    public string NotificationsStartTime = "";
    public string NotificationsEndTime = "";
    /// <summary>Minutes from the moment at which she leaves to the first time for one, and from there to each next.</summary>
    public int NotificationsFollowUp1;
    public int NotificationsFollowUp2;
}
