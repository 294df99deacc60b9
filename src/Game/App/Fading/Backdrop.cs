namespace Lumora;

/// <summary>Shows the curtain's picture behind all else while one page makes way for another. Where no house lies behind them, the page fades into
/// the curtain that comes next.</summary>
public sealed class Backdrop : Component
{
    [Stored] private SceneObject _picture = null!;

    protected override void OnWake()
    {
        BasePage.TransitionStart += Show;
        BasePage.TransitionComplete += Hide;
    }

    protected override void OnDestroy()
    {
        BasePage.TransitionStart -= Show;
        BasePage.TransitionComplete -= Hide;
    }

    private void Show(BasePage? closing, BasePage? opening) => _picture.SetActive(true);
    private void Hide(BasePage? closed, BasePage? opened) => _picture.SetActive(false);
}
