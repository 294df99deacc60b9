namespace Lumora;

/// <summary>The page that is open while a story's scene has the screen to itself.</summary>
public sealed class EmptyPage : Page
{
    /// <summary>For a stage that is all set up: lifts the curtain of its story. An open page lifts none by itself.</summary>
    public static Task Reveal() => BasePage.IsOpened<EmptyPage>() ? Fade.Hide(0.5f) : OpenAsync<EmptyPage>();

    protected override void OnOpenStart(ViewParam? param)
    {
        MainTopBar.Instance?.DoHide().Forget();
        base.OnOpenStart(param);
    }
}
