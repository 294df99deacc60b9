using Engine;

/// <summary>Brings the game up.</summary>
public static class LoadingPage
{
    /// <summary>Once a run: content can be loaded by address from here on.</summary>
    public static event Action? AssetsInited;

    public static void OnAssetsInited() => AssetsInited.Raise();
}
