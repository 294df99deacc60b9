namespace Lumora;

/// <summary>Brings the game up. It comes and goes without an animation: nothing else is there yet.</summary>
public sealed class LoadingPage : BasePage, ILoadingPage
{
    /// <summary>Once a run: content can be loaded by address from here on.</summary>
    public static event Action? AssetsInited;

    public static void OnAssetsInited() => AssetsInited.Raise();

    protected override void PlayAnimationOpen(View? previousView)
    {
        Position2D = default;
        CompleteAnimationOpen();
    }

    protected override void PlayAnimationClose(View? nextView)
    {
        Position2D = new(1000);
        CompleteAnimationClose();
    }
}
