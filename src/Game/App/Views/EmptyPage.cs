namespace Lumora;

/// <summary>The page that is open while a story's scene has the screen to itself.</summary>
public sealed class EmptyPage : Page
{
    protected override void OnOpenStart(ViewParam? param)
    {
        MainTopBar.Instance?.DoHide().Forget();
        base.OnOpenStart(param);
    }
}
