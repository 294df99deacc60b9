/*
 * Plays the animations of two buttons and passes their clicks on as events, leaving the owner to
 * act on them. Showing brings in the accepting button, then either the declining one or a timer
 * whose end brings that in. Hiding clears the shown flag and breaks the timer, so that no
 * countdown runs on behind a closed offer.
 */
using Lumora.Data;

namespace Lumora;

/// <summary>The buttons that accept or decline an offer. The second appears together with the first, or a few seconds later if the settings say
/// so.</summary>
public sealed class GetOrNoButtonsElement : Component
{
    private const float PunchDelay = 3;

    [Stored] private ShinyButton _confirmButton = null!;
    [Stored] private BaseUiButton _noButton = null!;
    [Stored] private BaseUiAnimation _confirmAnimation = null!, _noAnimation = null!;

    private readonly Timer _showNopeTimer = new();
    private bool _isShown;

    public event Action? Confirm, Deny;

    /// <summary>
    /// With a setting of 0 both buttons come at once; with 3 the declining one follows three
    /// seconds after the countdown starts.
    /// </summary>
    private static bool ComeTogether => ConstantsConfig.NoThanksFlowDelay <= 0;

    public ShinyButton ConfirmButton => _confirmButton;
    public BaseUiButton NoButton => _noButton;

    public void Hide()
    {
        Stop();
        _confirmAnimation.Hide();
        _noAnimation.Hide();
        _confirmButton.Hide();
        _noButton.Hide();
    }

    public void Show()
    {
        _isShown = true;
        _confirmButton.Show();
        _confirmAnimation.Show();
        if (ComeTogether)
            ShowNopeButton(0);
        else
            StartTimer();
    }

    public async Task DoShow(float delay)
    {
        _isShown = true;
        _confirmButton.Show();
        if (ComeTogether)
            ShowNopeButton(delay);
        await _confirmAnimation.DoShow(delay);
        // The buttons may have been hidden during the animation, and then neither the countdown
        // nor the punch may start.
        if (!_isShown)
            return;
        if (!ComeTogether)
            StartTimer();
        _confirmButton.StartPunch(PunchDelay);
    }

    public Task DoHide(float delay)
    {
        Stop();
        _confirmButton.StopPunch();
        return Task.WhenAll(_confirmAnimation.DoHide(delay), _noAnimation.DoHide(delay));
    }

    /// <summary>Stops the countdown to the declining button, such as while an advertisement plays.</summary>
    public void Pause() => _showNopeTimer.Pause();

    public void Unpause()
    {
        // An offer hidden during the pause stays without a countdown, and one that has run out is
        // not resumed.
        if (_isShown && _showNopeTimer is { IsStarted: false, IsElapsed: false })
            _showNopeTimer.Unpause();
    }

    protected override void OnWake()
    {
        _showNopeTimer.Stop += () => ShowNopeButton(0);
        _confirmButton.Click += () => Confirm.Raise();
        _noButton.Click += () => Deny.Raise();
    }

    protected override void OnDestroy() => Stop();

    private void StartTimer()
    {
        _showNopeTimer.Break();
        _showNopeTimer.StartTimer(TimeSpan.FromSeconds(ConstantsConfig.NoThanksFlowDelay));
    }

    private void Stop()
    {
        _isShown = false;
        _showNopeTimer.Break();
    }

    private void ShowNopeButton(float delay)
    {
        // Ends a countdown that is still pending, since the button appears now.
        _showNopeTimer.Break();
        _noButton.Show();
        _noAnimation.DoShow(delay).Forget();
    }
}
