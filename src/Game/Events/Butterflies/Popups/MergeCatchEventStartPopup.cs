namespace Lumora.Events;

/// <summary>Invites her to count butterflies. The event's first run begins with it.</summary>
public sealed class MergeCatchEventStartPopup : MergeCatchEventPopup<MergeCatchEventStartPopupContent>
{
    public static event Action? BeginClicked;

    public BaseButton BeginButton => Content.BeginButton;

    protected override Task<MergeCatchEventStartPopupContent> Load(MergeCatchEventContent content) => content.GetStartPopupContent(Transform);

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        Content.BeginClicked += Begin;
        MergeCatchEventManager.OnStartPopupShown();
    }

    private void Begin()
    {
        BeginClicked.Raise();
        Close();
        MergeCatchEventManager.GoToButterflies();
    }
}
