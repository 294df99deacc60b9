using Engine;

namespace Trying;

/// <summary>Notes the title of each notification that is shown, and "-" with its number for each that is hidden.</summary>
public sealed class TrialNotifications : LocalNotifications
{
    public readonly List<string> Screen = [];
    public bool HasService = true;

    public override bool IsSupported => HasService;

    protected override bool Show(int id, LocalNotification notification)
    {
        Screen.Add(notification.Title);
        return true;
    }

    protected override void Hide(int id) => Screen.Add($"-{id}");
}
