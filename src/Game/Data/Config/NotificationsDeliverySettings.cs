namespace Lumora.Data;

/// <summary>The hours in which the game may send a notification.</summary>
public sealed class NotificationsDeliverySettings
{
    /// <summary>As "09:00".</summary>
    public string NotificationsStartTime = "";
    public string NotificationsEndTime = "";
    /// <summary>Minutes by which one that falls outside is put off at first, and then again and again.</summary>
    public int NotificationsFollowUp1;
    public int NotificationsFollowUp2;
}
