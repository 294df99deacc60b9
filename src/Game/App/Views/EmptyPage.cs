namespace Lumora;

/// <summary>An empty page that is open while a story's scene fills the screen.</summary>
public sealed class EmptyPage : Page
{
    /// <summary>Removes the overlay that covers the screen, to show a story's scene that is ready. If this page is open already, opening it again
    /// would not remove the overlay.</summary>
    public static Task Reveal() => BasePage.IsOpened<EmptyPage>() ? Fade.Hide(0.5f) : OpenAsync<EmptyPage>();

    protected override void OnOpenStart(ViewParam? param)
    {
        if (MainTopBar.Instance is { } bar)
            Task.WhenAll(bar.DoHide(), MainTopBar.ShopButton.DoHide()).Forget();
        base.OnOpenStart(param);
    }
}
