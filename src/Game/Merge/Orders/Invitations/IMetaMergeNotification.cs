namespace Lumora.Merge;

/// <summary>Something that can stand in one of the two places beside the order strip.</summary>
public interface IMetaMergeNotification
{
    MetaMergeNotificationView.NotificationType Type { get; }
    void SetupToParent(Transform parent);
}
