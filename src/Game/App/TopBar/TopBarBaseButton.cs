using Lumora.Tutorials;

namespace Lumora;

/// <summary>A button at the right end of the top bar. It does not show before the opening story is over.</summary>
public abstract class TopBarBaseButton : Component
{
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private BaseUiButton _button = null!;
    [Stored] private BoxCollider2D _collider = null!;

    public bool IsShown => Presence.IsShown;
    public BaseButton Button => _button;

    private TopBarPresence Presence => field ??= new(this, _animation, isShown => _collider.Enabled = isShown);

    public virtual Task DoShow(int layer, float delay = 0) =>
        TutorialController.IsSettingsButtonBarAvailable ? Presence.DoShow(layer, delay) : Task.CompletedTask;

    public virtual Task DoHide(float delay = 0) => Presence.DoHide(delay);
    public void Hide() => Presence.Hide();
    public Task ChangeLayer(int layer, float delay = 0) => Presence.ChangeLayer(layer, delay);

    protected abstract void ClickAction();

    protected override void OnWake() => _button.Click += ClickAction;
}
