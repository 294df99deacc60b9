namespace Lumora.Merge;

/// <summary>What can stand in one of the two places beside the order strip.</summary>
public interface IMetaMergeNotification
{
    MetaMergeNotificationView.NotificationType Type { get; }
    void SetupToParent(Transform parent);
}
