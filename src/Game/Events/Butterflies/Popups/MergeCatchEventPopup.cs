/*
 * Passes the opening and closing steps of a popup on to its content, so that a derived popup
 * mainly has to choose that content in Load.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Base class of the butterfly event's popups.</summary>
public abstract class MergeCatchEventPopup<TContent> : EventPopup<TContent> where TContent : MergeCatchEventPopupContent
{
    public override void BackPressed()
    {
        base.BackPressed();
        TooltipManager.DoHide();
    }

    protected abstract Task<TContent> Load(MergeCatchEventContent content);

    /// <summary>
    /// Needs CurrentContent to be set, so the event's content must be there before the popup is
    /// loaded.
    /// </summary>
    protected sealed override Task<TContent> Load() => Load(MergeCatchEventManager.CurrentContent!);
    protected override BaseUiAnimation GetAnimation(TContent content) => content.Animation;
    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => Content.OnBeforeOpenStartAsync();
    protected override void OnContentOpenStart(ViewParam? param) => Content.OnOpenStart(param);

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        Content.OnCloseStart();
    }

    /// <summary>
    /// The content cleans up before the base class does, the reverse of OnCloseStart.
    /// </summary>
    protected override void OnCloseComplete()
    {
        Content.OnCloseComplete();
        base.OnCloseComplete();
    }
}
