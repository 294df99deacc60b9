namespace Lumora.MiniGames;

/// <summary>The card that explains a game before it begins, and waits for a tap.</summary>
public sealed class GoalPanel : Element
{
    [Stored] private BaseButton _tapButton = null!;
    [Stored] private BaseUiAnimation _animator = null!;
    [Stored] private Transform _labelContainer = null!;

    private bool _isBlurring;

    /// <summary>Whether the card has been shown, and the player has tapped it away.</summary>
    public bool IsShowed { get; private set; }
    /// <summary>Whether the card is waiting for the tap.</summary>
    public bool IsWaiting => Object.Active && _tapButton.BoxCollider!.Enabled;

    public void Init()
    {
        IsShowed = false;
        SetTappable(false);
        _animator.Hide();
        _labelContainer.KillTweens();
        _labelContainer.LocalScale = Vector3.One;
    }

    /// <summary>Shows the card, and waits until the player has tapped it away.</summary>
    /// <param name="showBlurOnStart">Whether the scene behind the game is blurred.</param>
    /// <param name="hideBlurOnEnd">Whether the blur ends with the card. Otherwise the game must end it.</param>
    /// <param name="onShowed">Called when the card is fully shown, right before it can be tapped.</param>
    public async Task Show(bool showBlurOnStart, bool hideBlurOnEnd, Action? onShowed)
    {
        _isBlurring = showBlurOnStart;
        await Task.WhenAll(showBlurOnStart && VisualEffect.Blur is { } blur ? blur.StartEffectAsync(LayerHelper.Interactive) : Task.CompletedTask, _animator.DoShow(0));
        onShowed?.Invoke();
        _labelContainer.DOScaleXY(1.1f, 1).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);

        var isTapped = false;
        _tapButton.ClickOnce += () => isTapped = true;
        SetTappable(true);
        await Wait.Until(() => isTapped, Alive);

        SetTappable(false);
        _labelContainer.KillTweens();
        await Task.WhenAll(hideBlurOnEnd ? StopBlur() : Task.CompletedTask, _animator.DoHide(0), _labelContainer.DOScaleXY(1, 0.2f).Ended(Alive));
        (IsShowed, _isBlurring) = (true, false);
    }

    protected override void OnDisable()
    {
        if (_isBlurring)
            StopBlur().Forget();
    }

    protected override void OnDestroy() => _labelContainer.KillTweens();

    private Task StopBlur()
    {
        _isBlurring = false;
        return VisualEffect.Blur is { } blur ? blur.StopEffectAsync(LayerHelper.Interactive) : Task.CompletedTask;
    }

    private void SetTappable(bool isOn) => _tapButton.BoxCollider!.Enabled = isOn;
}
