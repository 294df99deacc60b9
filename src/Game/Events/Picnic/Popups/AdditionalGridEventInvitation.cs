/*
 * Handles what the start and info popups share: passing on the play click, closing when the event
 * finishes, and moving to the event's board. Handlers are added as the popup opens and removed as
 * soon as it begins to close. Subclasses supply the content and raise their own click event.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Base class of the popups that lead to the event's board. They close when the event ends.</summary>
public abstract class AdditionalGridEventInvitation<TContent> : EventPopup<TContent> where TContent : AdditionalGridEventInvitationContent
{
    public BaseButton PlayButton => Content.PlayButton;

    protected override BaseUiAnimation GetAnimation(TContent content) => content.Animation;
    protected abstract void RaisePlayButtonClicked();

    protected override void OnContentOpenStart(ViewParam? viewParam)
    {
        Content.OnOpenStart();
        Content.PlayButtonClicked += OnPlayClicked;
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        Content.OnOpenComplete();
        AdditionalGridEventDataManager.EventFinished += OnEventFinished;
        // The event may have ended while the popup opened.
        if (!AdditionalGridEventDataManager.IsEventRunning)
            OpenAnimationCompleted += Close;
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        // Removed at the start of closing, so that an event ending during the close animation does
        // not call Close again.
        AdditionalGridEventDataManager.EventFinished -= OnEventFinished;
        Content.PlayButtonClicked -= OnPlayClicked;
        Content.OnCloseStart();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        AdditionalGridEventDataManager.EventFinished -= OnEventFinished;
    }

    private void OnPlayClicked()
    {
        // Clicks during the opening or closing animation are dropped, so the transition starts
        // only from a fully open popup.
        if (ViewState != ViewState.Opened)
            return;
        RaisePlayButtonClicked();
        Close();
        TransitionManager.OpenPageBehindFade<EventMergePage>();
    }

    private void OnEventFinished(bool isCompleted) => Close();
}
