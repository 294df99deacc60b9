using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Invites the player to the butterfly event. The player's first run begins when this popup opens.</summary>
public sealed class MergeCatchEventStartPopup : MergeCatchEventPopup<MergeCatchEventStartPopupContent>
{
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
        Close();
        TransitionManager.OpenPageBehindFade<MergePage>();
    }
}
