/*
 * Shows a list of text lines, each with an action, and below them the latest messages. Draw and
 * OnUpdate share the same geometry, Top and LineHeight, so a press is turned into an index into
 * _lines, whose action then runs. Actions that take time go through Try, which turns their result
 * or exception into a message. They share one address, one progress and one cancellation source.
 * OnWake puts a TrialSource in front of the content source before the assets are initialized.
 */
using System.Numerics;
using Engine;
using Velmoran.AssetManagement;
using Velmoran.UI;

namespace Trying;

/// <summary>A page that loads, places and downloads assets by their address, and puts troubles before the content source. A click on a line runs it,
/// and typing changes the address.</summary>
public sealed class ContentPage : Component
{
    private const int LineHeight = 30;

    private static readonly string[] Addresses =
        [TrialContent.Kitchen, TrialContent.Notice, TrialContent.Stool, TrialContent.Bare, TrialContent.Large, TrialContent.Missing, TrialContent.Damaged];

    private readonly List<string> _told = [];
    /// <summary>
    /// Shared by loading, placing, downloading and both jobs, so the percentage on the page is that
    /// of whichever reported last.
    /// </summary>
    private readonly Velmoran.AssetManagement.Progress<float> _progress = new();
    /// <summary>
    /// The position in this array is also the position on screen. The text is a function because it
    /// is asked for anew with each drawing and shows the present state.
    /// </summary>
    private readonly (Func<string> Text, Action Click)[] _lines;
    private string _address = TrialContent.Kitchen;
    /// <summary>
    /// Set in OnWake; the text of the "Source" line reads it, so the lines cannot be drawn or
    /// searched before that.
    /// </summary>
    private TrialSource _source = null!;
    private CancellationTokenSource _cancel = new();
    private int _placed;

    /// <summary>
    /// The actions read _address and _cancel when they are clicked, not when the page is made, so
    /// they follow typing and a new cancellation source.
    /// </summary>
    public ContentPage() => _lines =
    [
        (() => $"Address: {_address}", () => _address = Next(Addresses, _address)),
        (() => $"Source: {_source.Trouble}", () => _source.Trouble = Next(Enum.GetValues<SourceTrouble>(), _source.Trouble)),
        (() => "Load", () => Try("Loaded", async () => $"{await Assets.LoadAsync<EngineObject>(_address, _progress, _cancel.Token)}")),
        (() => "Unload", () => Assets.Unload(_address)),
        (() => "Place", () => Try("Placed", async () => $"{await Assets.InstantiateAsync(_address, NextPlace(), Quaternion.Identity, Transform, _progress, _cancel.Token)}")),
        (() => "Destroy what was placed", DestroyPlaced),
        (() => "Download", () => Try("Downloaded", async () =>
        {
            await Assets.DownloadManager.DownloadDependenciesAsync(_address, _cancel.Token, _progress);
            return _address;
        })),
        (() => "Download in the background", () => Assets.DownloadManager.BackgroundContentDownloader.Add(_address)),
        (() => "Run a load job", () => Try("The job gave", async () =>
            $"{await new LoadingHandler(_address).SetProgressTracker(_progress).SetCancellationTokenSource(_cancel).LoadAsync<EngineObject>()}")),
        (() => "Run a download job", () => Try("The job is", async () =>
        {
            var job = new DownloadingHandler().Add(_address).SetProgressTracker(_progress).SetCancellationTokenSource(_cancel);
            await job.DownloadAsync();
            return $"{job.State}";
        })),
        (() => "Show the icon \"Star\"", () => Try("Icon", ShowIcon)),
        (() => "Take a widget that is kept", () => Try("Took", () => TakeWidget(TrialWidget.Kept))),
        (() => "Take a widget that is destroyed", () => Try("Took", () => TakeWidget(TrialWidget.Passing))),
        (() => "Give the widgets back", GiveWidgetsBack),
        (() => "Cancel", Cancel),
        (() => "Delete the download", () => Assets.DownloadManager.ClearCache(_address)),
        (() => $"Show the queue: {BackgroundContentDownloaderDebugGUI.Show}", () => BackgroundContentDownloaderDebugGUI.Show ^= true),
        (() => $"{_progress.Value:P0}", () => { }),
    ];

    /// <summary>The messages of the page, the latest first.</summary>
    public IReadOnlyList<string> Told => _told;

    /// <summary>The place where a player clicks to run the line that begins with this text.</summary>
    public Vector2 PlaceOf(string text) =>
        new(50, Screen.Height - Top - LineHeight * (0.5f + Array.FindIndex(_lines, l => l.Text().StartsWith(text, StringComparison.Ordinal))));

    protected override void OnWake()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Background = new(0.25f, 0.3f, 0.35f);
        camera.WorldWidth = 16;
        camera.Transform.Position = new(0, 0, -10);
        // The new source wraps the one in place, and must be there before InitializeAsync so that
        // its troubles can affect that too.
        Addressables.Source = _source = new(Addressables.Source);
        TrialWidget.Register();
        BackgroundContentDownloader.DownloadCompleted += Tell;
        Try("Ready", async () =>
        {
            await Assets.InitializeAsync(true);
            // Not awaited, so "Ready" is told without waiting for the background queue.
            Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
            return "";
        });
    }

    protected override void OnEnable() => Overlay.Drawing += Draw;
    protected override void OnDisable() => Overlay.Drawing -= Draw;
    protected override void OnDestroy() => BackgroundContentDownloader.DownloadCompleted -= Tell;

    protected override void OnUpdate()
    {
        // A backspace removes the last letter; on an empty address the Max keeps the range valid
        // and the address stays empty.
        foreach (var letter in Input.Typed)
            _address = letter == '\b' ? _address[..Math.Max(0, _address.Length - 1)] : _address + letter;
        foreach (var pointer in Input.Events)
            if (pointer.Phase == PointerPhase.Down && (int)MathF.Floor((Screen.Height - pointer.Position.Y - Top) / LineHeight) is >= 0 and var line && line < _lines.Length)
                _lines[line].Click();
    }

    // The quarter of the screen above this is for the download queue's own list.
    private static int Top => Screen.Height / 4;

    /// <summary>
    /// Goes back to the first after the last. A value that is not in the array, such as a typed
    /// address, has index -1 and so also leads to the first.
    /// </summary>
    private static T Next<T>(T[] all, T present) => all[(Array.IndexOf(all, present) + 1) % all.Length];

    /// <summary>
    /// Fills rows of four, 3.6 units apart, and counts up with each call. The sixth place, with
    /// _placed at 5, is (-5.5 + 1 * 3.6, -6 - 1 * 3.6) = (-1.9, -9.6).
    /// </summary>
    private Vector3 NextPlace() => new(-5.5f + _placed % 4 * 3.6f, -6 - _placed++ / 4 * 3.6f, 0);

    private void DestroyPlaced()
    {
        // Goes over a copy, since destroying children can change the list. The camera was made
        // without a parent and stays.
        foreach (var child in Object.Children.ToArray())
            child.Destroy();
        _placed = 0;
    }

    private async Task<string> ShowIcon()
    {
        var loader = new BaseAssetLoader<Sprite>(Resources.Load<TrialIcons>(TrialContent.Icons)!) { CancellationTokenSource = _cancel };
        var sprite = (await loader.Load(new("Star"))).Asset;
        var icon = new SceneObject("Icon", Object).Add<SpriteRenderer>();
        (icon.Sprite, icon.Transform.Position) = (sprite, NextPlace());
        return $"{sprite}";
    }

    private async Task<string> TakeWidget(string key)
    {
        var widget = (await AddressableRecycler.Get<TrialWidget>(key))!;
        (widget.Parent, widget.Position) = (Transform, NextPlace());
        return $"{widget.Name}: {string.Join(", ", widget.Heard)}";
    }

    private void GiveWidgetsBack()
    {
        // Copied first, because giving a widget back can take it out of the tree that is being
        // searched.
        foreach (var widget in AllBelow<TrialWidget>().ToArray())
            AddressableRecycler.Release(widget);
    }

    private void Cancel()
    {
        // A cancelled source stays cancelled, so later work needs a new one. Work already begun
        // holds the old token and is stopped by it.
        _cancel.Cancel();
        _cancel = new();
    }

    private void Tell(ResourceLocation location) => Tell($"Came in the background: {location}");
    private void Tell(string text) => _told.Insert(0, text);

    /// <summary>
    /// Nobody can await this method, so exceptions have to end here. The work is also started
    /// inside the try, so one thrown before its first await becomes a message as well.
    /// </summary>
    private async void Try(string done, Func<Task<string>> work)
    {
        try
        {
            Tell($"{done} {await work()}");
        }
        catch (Exception e)
        {
            Tell($"{e.GetType().Name}: {e.Message}");
        }
    }

    private void Draw()
    {
        // Counts the rows across both loops, so the messages follow directly below the lines and
        // the row of a line equals its index.
        var y = 0;
        foreach (var (text, _) in _lines)
            Write(text(), Color.White);
        foreach (var text in _told.Take(8))
            Write(text, new(1, 0.9f, 0.5f));

        void Write(string text, Color color) => Overlay.Label(new(12, Top + LineHeight * y++, Screen.Width, LineHeight), text, 22, color);
    }
}
