using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The road with all its prizes. They have been paid with the count; here they are looked at.</summary>
public sealed class MergeCatchEventTrophyRoadPopup : MergeCatchEventPopup<MergeCatchEventTrophyRoadPopupContent>
{
    private Timer? _timer;

    public static event Action? PlayButtonClicked;

    public BaseButton PlayButton => Content.PlayButton;
    /// <summary>None when it is bought, or not on sale.</summary>
    public BaseButton? BuyTicketButton => Content.BuyTicketButton;

    protected override Task<MergeCatchEventTrophyRoadPopupContent> Load(MergeCatchEventContent content) => content.GetTrophyRoadPopupContent(Transform);

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        Content.PlayButtonClicked += OnPlayClicked;
        // A ticket would pay for nothing any more.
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
        TransitionManager.OpenPage<MergePage>();
    }
}
