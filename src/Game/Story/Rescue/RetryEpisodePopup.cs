/*
 * Plays Nola's clips on one skeleton track while the popup is open, and passes the first click on
 * the retry button to the param's Retry event. The button is wired once in OnCreate, whereas each
 * opening resets the answer flag, the pose and the scale. Answering does not close the popup.
 */
using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>The popup in which Nola picks herself up and asks for another try. It answers once, and the story's restart closes it.</summary>
public sealed class RetryEpisodePopup : Popup<RetryEpisodePopup.RetryEpisodePopupParam>
{
    public sealed class RetryEpisodePopupParam : ViewParam
    {
        public event Action? Retry;

        public void OnRetry() => Retry.Raise();
    }

    [Stored] private ShinyButton _retryButton = null!;
    [Stored] private Transform _containerNola = null!;
    [Stored] private SkeletonAnimation _nolaSkeleton = null!;
    [Stored] private string _initAnimation = "", _appearAnimation = "", _loopAnimation = "";

    private bool _isAnswered;

    public ShinyButton RetryButton => _retryButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _retryButton.Click += OnRetryButtonClick;
    }

    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => SkinModificationBuilder.Current.ApplyTo(_nolaSkeleton);

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _isAnswered = false;
        _nolaSkeleton.SetAnimation(0, _initAnimation, loop: false).SetMix(0);
        // A step of zero time applies the init clip's pose now, before ShowNola replaces that clip
        // within this same call.
        _nolaSkeleton.Update(0);
        // DoHide leaves the container at scale 0, so without this Nola would stay invisible on
        // another opening.
        _containerNola.SetLocalScaleXY(1);
        ShowNola().Forget();
    }

    protected override void OnOpenComplete() => _retryButton.StartPunch(3);
    protected override void OnCloseStart() => _retryButton.StopPunch();
    protected override Task DoHide() => Task.WhenAll(base.DoHide(), _containerNola.DOScaleXY(0, 0.2f).BindTo(this).Ended(Alive));

    private async Task ShowNola()
    {
        await _nolaSkeleton.SetAnimation(0, _appearAnimation, loop: false).SetMix(0).Completed(Alive);
        _nolaSkeleton.SetAnimation(0, _loopAnimation, loop: true).SetMix(0.25f);
    }

    private void OnRetryButtonClick()
    {
        if (_isAnswered)
            return;
        // Set before the event is raised, so a click during its handlers is ignored too.
        _isAnswered = true;
        ViewParam.OnRetry();
    }
}
