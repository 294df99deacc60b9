namespace Lumora;

/// <summary>The banner that offers to restart the game with its downloaded update.</summary>
public sealed class AndroidGameUpdateView : Component
{
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private BaseButton _reloadButton = null!;

    /// <summary>Raised when the player taps the button for the restart. It then forgets its handlers.</summary>
    public event Action? Click;

    public Task DoShow(Action? onClick)
    {
        Click = onClick;
        return _animation.DoShow(0);
    }

    protected override void OnWake()
    {
        _reloadButton.Click += () => OnReload().Forget();
        _animation.Hide();
    }

    // The banner stays visible until the store takes over.
    private async Task OnReload()
    {
        var click = Click;
        Click = null;
        click.Raise();
        await _animation.DoShow(0);
        Object.Destroy();
    }
}
