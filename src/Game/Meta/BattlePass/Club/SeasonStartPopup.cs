/*
 * Announces a new season and opens the club from its button. The heroine is dressed before opening
 * starts; OnOpenStart then plays the appearance and tells BattlePassDataManager and the tasks
 * popup that this one was shown. While it is up it listens for Finished and closes itself when
 * that is raised.
 */
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Shows the start of a season over a dark bay with one lantern, and leads into the club.</summary>
public sealed class SeasonStartPopup : Popup
{
    private const float PunchDelay = 3, FadeTime = 0.4f;

    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private PopupHeroine _nola = null!;
    [Stored] private ShinyButton _beginButton = null!;
    [Stored] private ParticleSystem _footerVfx = null!, _nolaVfx = null!;
    [Stored] private FadeGroup _vfxFadeGroup = null!;

    private bool _closeInProgress;

    public ShinyButton Button => _beginButton;

    protected override Task OnBeforeOpenStartAsync(ViewParam? param) => _nola.Dress();

    protected override void OnCreate()
    {
        base.OnCreate();
        _beginButton.Click += OnBeginClicked;
        _vfxFadeGroup.SetAlpha(0);
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        _nolaVfx.Play();
        base.OnOpenStart(viewParam);
        _closeInProgress = false;
        _animation.SetAnimation(0, "appeare", loop: false).CompleteOnce += _ =>
        {
            // Closing may begin before the appearance ends, and the loop must not replace "hide"
            // then.
            if (!_closeInProgress)
                _animation.SetAnimation(0, "loop", loop: true);
        };
        _nola.Appear();
        // Paired with the removal in OnCloseComplete. Without that, each opening would add one
        // more handler to the static event.
        BattlePassDataManager.Finished += OnFinished;
        BattlePassDataManager.OnStartPopupShown();
        BattlePassAvailableTasksPopup.OnPopupShown();
    }

    protected override Task DoShow()
    {
        _vfxFadeGroup.Fade(1, FadeTime, FadeElements.All);
        return base.DoShow();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        _footerVfx.Play();
        _beginButton.StartPunch(PunchDelay);
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _closeInProgress = true;
        _footerVfx.Stop(clear: true);
        _nolaVfx.Stop();
        _animation.SetAnimation(0, "hide", loop: false);
        _nola.Hide();
        _beginButton.StopPunch();
    }

    protected override void OnCloseComplete()
    {
        BattlePassDataManager.Finished -= OnFinished;
        base.OnCloseComplete();
    }

    private void OnFinished() => this.CloseOnceOpen().Forget();

    private void OnBeginClicked()
    {
        // Only a fully open popup reacts, so a tap during the opening or closing does not open the
        // club.
        if (ViewState != ViewState.Opened)
            return;
        // Closing is left to closeLast, so there is no call to Close here. The effects have their
        // own fade group and are faded out separately.
        PopupManager.Open<BattlePassPopup>(null, closeLast: true);
        _vfxFadeGroup.Fade(0, FadeTime, FadeElements.All);
    }
}
