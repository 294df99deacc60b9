using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Shows all levels of the butterfly event with their rewards, which are paid as soon as a level is completed, and sells the golden ticket.
/// </summary>
public sealed class MergeCatchEventTrophyRoadPopup : MergeCatchEventPopup<MergeCatchEventTrophyRoadPopupContent>
{
    private Timer? _timer;

    public static event Action? PlayButtonClicked;

    public BaseButton PlayButton => Content.PlayButton;
    /// <summary>The button that buys the golden ticket. Null when it is bought already or not on sale.</summary>
    public BaseButton? BuyTicketButton => Content.BuyTicketButton;

    protected override Task<MergeCatchEventTrophyRoadPopupContent> Load(MergeCatchEventContent content) => content.GetTrophyRoadPopupContent(Transform);

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        Content.PlayButtonClicked += OnPlayClicked;
        // The popup closes with the event, after which a ticket would pay nothing.
        _timer = MergeCatchEventManager.Timer;
        _timer?.Elapsed += Close;
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        if (!MergeCatchEventManager.IsRunning)
            OpenAnimationCompleted += Close;
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _timer?.Elapsed -= Close;
    }

    private void OnPlayClicked()
    {
        PlayButtonClicked.Raise();
        Close();
        TransitionManager.OpenPageBehindFade<MergePage>();
    }
}
