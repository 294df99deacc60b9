/*
 * Keeps a button's visibility in step with its animation and passes its clicks on, for an owner
 * that shows and hides it at once or over time.
 */
namespace Lumora.MiniGames;

public sealed class ConfirmOutfitItem : Component
{
    [Stored] private BaseUiButton _button = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    public event Action? Click;

    public void Show()
    {
        _button.SetVisible(true);
        _animation.Show();
    }

    public void Hide()
    {
        _button.SetVisible(false);
        _animation.Hide();
    }

    public Task DoShow(float delay)
    {
        _button.SetVisible(true);
        return _animation.DoShow(delay);
    }

    public async Task DoHide(float delay)
    {
        // The button is hidden last, so that it can still animate out.
        await _animation.DoHide(delay);
        _button.SetVisible(false);
    }

    protected override void OnWake() => _button.Click += () => Click.Raise();
}
