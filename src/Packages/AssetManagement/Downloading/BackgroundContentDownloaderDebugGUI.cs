/*
 * Draws the state of the background queue over the game while Show is true. Setting Show
 * subscribes or unsubscribes Draw on the one shared component, which Instance creates on first
 * use, even when Show is only read. Draw keeps no copy of the queue but reads the progress and the
 * waiting locations afresh at each call.
 */
using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Lists on screen what the background queue is downloading and what waits.</summary>
public sealed class BackgroundContentDownloaderDebugGUI : Component
{
    // In lines of which a thousand make the height of the screen.
    private const float ScreenLines = 1000, Top = 100, LineHeight = 24, PercentWidth = 100;

    private static BackgroundContentDownloaderDebugGUI? _instance;

    private bool _show;

    public static BackgroundContentDownloaderDebugGUI Instance
    {
        get
        {
            if (_instance == null)
            {
                var holder = new SceneObject("[Singleton]BackgroundContentDownloaderDebugGUI");
                holder.KeepAcrossScenes();
                _instance = holder.Add<BackgroundContentDownloaderDebugGUI>();
            }
            return _instance;
        }
    }

    public static bool Show
    {
        get => Instance._show;
        set
        {
            // Setting the same value twice must not subscribe Draw again, or a single removal
            // would leave it drawing.
            if (Instance._show == value)
                return;
            Instance._show = value;
            if (value)
                Overlay.Drawing += Instance.Draw;
            else
                Overlay.Drawing -= Instance.Draw;
        }
    }

    public static BackgroundContentDownloader Downloader => Assets.DownloadManager.BackgroundContentDownloader;

    protected override void OnDestroy()
    {
        // The static event would otherwise go on calling Draw after this component is destroyed.
        if (_show)
            Overlay.Drawing -= Draw;
    }

    private void Draw()
    {
        // Positions stay in screen lines until Label turns them into pixels: a height of 1080
        // gives a scale of 1.08 and rows of 25.92 pixels.
        var scale = Screen.Height / ScreenLines;
        var width = Screen.Width / scale;
        var y = Top;
        if (Downloader.Progress is { } progress)
        {
            Label(0, width - PercentWidth, progress.Key);
            Label(width - PercentWidth, PercentWidth, $"{progress.Value * 100:F1}%");
            y += LineHeight;
        }
        // The location in progress appears here too, since it leaves the set only when the queue
        // drops it.
        foreach (var location in Downloader.Locations)
        {
            Label(0, width, location.PrimaryKey);
            y += LineHeight;
        }

        // Takes y from the enclosing method, so y may move on only after a row's labels are drawn.
        void Label(float x, float labelWidth, string text) =>
            Overlay.Label(new(x * scale, y * scale, labelWidth * scale, LineHeight * scale), text, (int)(LineHeight * 0.75f * scale), Color.White);
    }
}
