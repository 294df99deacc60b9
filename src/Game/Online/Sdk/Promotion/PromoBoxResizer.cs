namespace Lumora.Online;

/// <summary>
/// Checks whether the box for a film about another game is large enough to be seen on a phone, and writes the result to the log of the publisher's
/// SDK.
/// </summary>
public sealed class PromoBoxResizer : Component
{
    private const float MinLogicalSize = 140, BaselineWidth = 320;
    private const float ScreenWidthInUnits = 16;
    /// <summary>By how much of a pixel the box may be smaller than required.</summary>
    private const float Tolerance = 0.25f;

    public bool overrideReferenceResolution;
    public Vector2 overrideRes = new(1440, 2960);

    public Vector2 refRes { get; private set; }
    public string refSource { get; private set; } = "";
    public float minPx { get; private set; }
    public string status { get; private set; } = "";

    public void Recalculate()
    {
        if (Get<ISized>() is not { } box)
        {
            status = "RectTransform not found";
            return;
        }
        refRes = GetReferenceResolution(out var source);
        refSource = source;
        minPx = refRes.X * MinLogicalSize / BaselineWidth;
        var need = (int)MathF.Ceiling(minPx - Tolerance);
        var (width, height) = (Pixels(box.Size.X), Pixels(box.Size.Y));
        status = $"Ref {refRes.X}×{refRes.Y} ({refSource}) | need ≥ {need} px | current {width}×{height} px | {(width < need || height < need ? "TOO SMALL" : "OK")}";
    }

    /// <summary>Returns the resolution, in pixels, for which the pictures on the screen with this box are made.</summary>
    public Vector2 GetReferenceResolution(out string source)
    {
        if (overrideReferenceResolution)
        {
            source = "override";
            return overrideRes;
        }
        if (CameraManager.GetCamera(Object, false) is { } camera && camera.Get<FlatCamera>() is { } screen)
        {
            source = "CanvasScaler";
            return screen.NativeResolution;
        }
        source = "fallback (1440×2960)";
        return new(1440, 2960);
    }

    protected override void OnEnable()
    {
        Recalculate();
        PellkitDebug.Log(status);
    }

    // Rounded first, because a size in units is not exact to the last thousandth of a pixel.
    private int Pixels(float units) => (int)MathF.Floor(MathF.Round(units * refRes.X / ScreenWidthInUnits, 2) + Tolerance);
}
