namespace Lumora;

/// <summary>The counters and buttons above the pages. They come along to the layer of whatever is open.</summary>
public sealed class MainTopBar : Component
{
    /// <summary>None while the game loads.</summary>
    public static MainTopBar? Instance { get; private set; }

    public Task DoHide() => Task.WhenAll(AllBelow<BaseUiAnimation>().Select(static a => a.DoHide(0)));

    /// <param name="delay">Seconds.</param>
    public async Task ChangeLayer(int layer, float delay)
    {
        await Wait.Seconds(delay, Alive);
        Object.SetLayer(layer, withChildren: true);
    }

    /// <summary>For views: moves the bar, if there is one, and waits for nobody.</summary>
    public static void MoveTo(int layer)
    {
        if (Instance != null)
            Instance.ChangeLayer(layer, 0).Forget();
    }

    protected override void OnWake() => Instance = this;
}
