namespace Lumora.Story;

/// <summary>Offers the player to wind forward what is on screen, and changes its speed smoothly. The game's own time stays as it is.</summary>
/// <param name="apply">Passes each new speed on to whatever moves and sounds.</param>
public sealed class FastForward(Action<float> apply)
{
    /// <summary>The seconds in which the speed changes.</summary>
    public const float ChangeTime = 1;

    private const float Fast = 5, NearEnough = 0.01f;

    private Tween? _change;
    private bool _isOffered;

    /// <summary>Raised when the player has pressed the button, with the seconds for which it had been offered.</summary>
    public event Action<float>? Pressed;

    public float Speed { get; private set; } = 1;

    /// <summary>
    /// Offers the button, or withdraws it and returns to the normal speed. After a press the button comes back only when the offer was withdrawn and
    /// made again.
    /// </summary>
    public void Offer(bool isOffered)
    {
        if (isOffered == _isOffered)
            return;
        _isOffered = isOffered;
        if (isOffered)
            SkipPanel.Show(Press);
        else
            Wind(forward: false);
    }

    public void Press()
    {
        var showingTime = SkipPanel.ShowingTime;
        Wind(forward: true);
        Pressed.Raise(showingTime);
    }

    public void Set(float speed)
    {
        if (speed == Speed)
            return;
        Speed = speed;
        apply(speed);
    }

    /// <summary>Ends a change of speed where it stands, and forgets the offer.</summary>
    public void Stop()
    {
        _change?.Kill();
        _isOffered = false;
    }

    private void LerpTo(float target)
    {
        _change?.Kill();
        if (Math.Abs(target - Speed) < NearEnough)
            Set(target);
        else
            _change = Tween.Float(() => Speed, Set, target, ChangeTime).With(Eases.OutQuad);
    }

    private void Wind(bool forward)
    {
        SkipPanel.Hide();
        LerpTo(forward ? Fast : 1);
        EpisodeRewindOverlay.ToggleOverlayVisibility(forward, isAnimated: true);
    }
}
