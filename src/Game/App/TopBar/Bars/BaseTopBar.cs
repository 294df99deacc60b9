namespace Lumora;

/// <summary>A counter of the top bar. It takes no touches while it is hidden.</summary>
public abstract class BaseTopBar : AnimatedCurrencyIndicator, IClickable
{
    /// <summary>How far up things fly that are received while the counter is hidden.</summary>
    private static readonly Vector3 Rise = new(0, 5, 0);

    [Stored] private Currency _currency;
    [Stored] private BaseUiAnimation _animation = null!;

    private float? _placeInRow;

    public event Action? Clicked;

    public Currency Currency => _currency;
    public bool IsShowed => Presence.IsShown;
    public bool CanBeClicked => IsShowed && BasePopup.IsStackEmpty;

    protected override bool UseUniversalTrail => true;
    protected override SoundClip? Sound => Sounds.UI.crystal_fly;
    protected override SoundClip? MovedOnSound => Sounds.UI.crystal_count;

    /// <summary>Whether a tap raises <see cref="Clicked"/> now.</summary>
    protected virtual bool AnswersTap => CanBeClicked;

    private TopBarPresence Presence => field ??= new(this, _animation, isShown => Collider?.Enabled = isShown);

    /// <summary>Shows the counter on a layer. If it is shown already, only its layer changes.</summary>
    public virtual Task DoShow(int layer = LayerHelper.Page, float delay = 0) => Presence.DoShow(layer, delay);
    public virtual Task DoHide(float delay = 0) => Presence.DoHide(delay);
    public void Hide() => Presence.Hide();

    /// <summary>Moves the counter to the middle of the screen if it shows alone, and otherwise to its place in the row.</summary>
    internal void TakePlace(bool isAlone)
    {
        _placeInRow ??= Transform.LocalPosition.X;
        Transform.SetLocalPositionX(isAlone && Collider != null ? -Collider.Offset.X : _placeInRow.Value);
    }

    /// <summary>Hides the counter on its layer and shows it again on the other. A hidden one stays hidden.</summary>
    public Task ChangeLayer(int layer, float delay = 0) => Presence.ChangeLayer(layer, delay);

    public void OnClick()
    {
        if (AnswersTap)
            Clicked.Raise();
    }

    protected override Vector3 LandingFrom(Vector3 start) => IsShowed ? base.LandingFrom(start) : start + Rise;
}
