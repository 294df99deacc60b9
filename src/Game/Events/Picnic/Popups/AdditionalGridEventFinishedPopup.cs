namespace Lumora.Events;

/// <summary>
/// Tells the player that the event has ended. It opens once: on the event's board if the player is there at the end, otherwise at home.
/// </summary>
public sealed class AdditionalGridEventFinishedPopup : EventPopup<BaseAdditionalGridEventFinishedPopupContent>
{
    public BaseButton OkButton => Content.OkButton;

    protected override Task<BaseAdditionalGridEventFinishedPopupContent> Load() => AdditionalGridEventDataManager.CurrentContent!.GetFinishPopupContent(Transform);
    protected override BaseUiAnimation GetAnimation(BaseAdditionalGridEventFinishedPopupContent content) => content.Animation;
    protected override void OnContentOpenStart(ViewParam? viewParam) => Content.OkClick += Close;

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        AdditionalGridEventDataManager.OnFinishScreenSeen();
        Content.OnOpenComplete();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        Content.OkClick -= Close;
        Content.OnCloseStart();
        AdditionalGridEventDataManager.SetUpNext();
    }
}

public class BaseAdditionalGridEventFinishedPopupContent : BaseEventFinishedPopupContent;
