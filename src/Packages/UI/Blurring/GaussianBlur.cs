using Engine;

namespace Velmoran.UI;

/// <summary>
/// Shows what some layers of the screen draw as one soft, tinted picture behind the layers in front of them. Its object has a camera of its own,
/// drawn after the base layer and before the pages, which is off while nothing is blurred.
/// </summary>
public class GaussianBlur : Component
{
    private const float FadeTime = 0.2f, ChangeTime = 0.3f;
    /// <summary>
    /// The width in pixels of the screen that the strengths are made for. On wider screens the picture is made smaller by more, so that the blur
    /// looks the same.
    /// </summary>
    private const float UsualWidth = 720;

    private static readonly int Tint = Shader.PropertyId("_Color");

    [Stored] private float _downScale = 15;
    [Stored] private int _iteration = 1;
    [Stored] private Color _colorDefault = Color.Black;

    // In the order in which one layer takes over from the next.
    private readonly (int Layer, Stack<GaussianBlurParam?> Params)[] _blurParams =
    [
        (LayerHelper.Interactive, []),
        (LayerHelper.Page, []),
        (LayerHelper.Popup, []),
        (LayerHelper.MessageBox, []),
        (LayerHelper.Tutorial, []),
    ];

    private Material _material = null!, _materialBelow = null!;
    private Camera _camera = null!;
    private RenderTexture? _picture;
    private int _numberOfIterations;
    private Tween? _fade;
    // The layer that is given back when the running fade ends.
    private int? _leaving;
    // How the layers below the topmost one are shown, while that has a strength of its own.
    private GaussianBlurParam? _below;

    /// <summary>How many times smaller the blurred picture is than a screen of the usual width.</summary>
    public float CurrentDownScale { get; set; } = 1;

    private protected CameraRenderLayer CameraRenderLayer { get; set; } = null!;
    private protected bool IsFading => _fade is { IsRunning: true };
    private protected bool HasPicture => _picture != null;

    /// <summary>Blurs a layer. The task ends when the blur has faded in, or when another one takes its place.</summary>
    public Task StartEffectAsync(int layer, GaussianBlurParam? param = null)
    {
        var done = new TaskCompletionSource();
        StartEffect(layer, done.SetResult, param);
        return done.Task;
    }

    /// <inheritdoc cref="StartEffectAsync"/>
    public void StartEffect(int layer, Action? complete, GaussianBlurParam? param = null)
    {
        // A blur that is fading out gives its layer back first. The new one goes on from the strength that it still had.
        if (_leaving is not null)
            _fade!.Kill();
        Switch(true);
        var isOnTop = CameraRenderLayer.AddRenderLayer(layer);
        DropPicture();
        GetBlurParamsStack(layer)!.Push(param);
        if (param is { Fast: true })
        {
            _fade?.Kill();
            _below = null;
            FadeInFast(param);
            complete.Raise();
            return;
        }
        if (isOnTop)
        {
            // The lower layers stay blurred. The new one begins sharp, as it was.
            _fade?.Kill(true);
            _below = new() { Color = CurrentTint, DownScale = CurrentDownScale };
            FadeOutFast();
        }
        FadeIn(param, complete);
    }

    public Task StopEffectAsync(int layer)
    {
        var done = new TaskCompletionSource();
        StopEffect(layer, done.SetResult);
        return done.Task;
    }

    /// <summary>Fades the blur of a layer out. The fade takes its time even if the layer is not blurred.</summary>
    public void StopEffect(int layer, Action? complete)
    {
        if (_leaving is { } leaving && (leaving == layer || CameraRenderLayer.IsLastLayer(leaving)))
        {
            _fade!.OnKilled(complete.Raise);
            return;
        }
        if (_leaving is not null)
            _fade!.Kill();
        if (CameraRenderLayer.IsLastLayer(layer))
            FadeOut(layer, complete);
        else
            HandOver(layer, complete);
    }

    public GaussianBlurParam GetDefaultParams() => new() { Color = _colorDefault, DownScale = _downScale };

    public void FadeInFast(GaussianBlurParam? param)
    {
        _numberOfIterations = _iteration;
        CurrentTint = (param ?? GetDefaultParams()).Color;
    }

    public void FadeOutFast()
    {
        CurrentDownScale = 1;
        _numberOfIterations = 0;
        CurrentTint = Color.White;
    }

    public Stack<GaussianBlurParam?>? GetBlurParamsStack(int layer) => Array.Find(_blurParams, p => p.Layer == layer).Params;

    /// <summary>
    /// Returns the blur settings of the layer that takes over when the given one is no longer blurred. Null for the first layer, after which none
    /// does.
    /// </summary>
    public Stack<GaussianBlurParam?>? GetClosestBlurParamsStack(int layer)
    {
        var index = Array.FindIndex(_blurParams, p => p.Layer == layer);
        return index == 0 ? null : _blurParams[index < 0 ? ^1 : index - 1].Params;
    }

    protected override void OnWake()
    {
        _material = new(Shader.Find("Velmoran/GaussianBlur"));
        _materialBelow = new(_material.Shader);
        _camera = Get<Camera>()!;
        FadeOutFast();
        Switch(false);
    }

    protected override void OnDisable() => DropPicture();

    protected override void OnBeforeCamera()
    {
        CameraRenderLayer.KeepOff();
        Refresh();
    }

    protected override void OnAfterCamera()
    {
        if (_picture != null)
            Graphics.Blit(_picture, null, _material);
    }

    /// <summary>Draws and blurs what the captured cameras see now.</summary>
    private protected virtual void Refresh()
    {
        DropPicture();
        _picture = TakeTexture(CurrentDownScale);
        if (_below is not null && CameraRenderLayer.Top is { } top)
        {
            DrawBelow(_below, _picture);
            CameraRenderLayer.Render(top, _picture);
        }
        else
        {
            CameraRenderLayer.Render(_picture);
        }
        Blur(_picture, _numberOfIterations);
    }

    private void DrawBelow(GaussianBlurParam below, RenderTexture target)
    {
        var picture = TakeTexture(below.DownScale);
        CameraRenderLayer.RenderBelowTop(picture);
        Blur(picture, RestingIterations);
        // The tint of the whole picture is applied later. Multiplied, the two give the tint that these layers have.
        var (tint, whole) = (below.Color, CurrentTint);
        _materialBelow.Properties.SetColor(Tint, new(Part(tint.R, whole.R), Part(tint.G, whole.G), Part(tint.B, whole.B)));
        Graphics.Blit(picture, target, _materialBelow);
        RenderTexture.ReleaseTemporary(picture);

        static float Part(float tint, float whole) => tint / MathF.Max(whole, 0.01f);
    }

    private void Blur(RenderTexture picture, int iterations)
    {
        if (iterations == 0)
            return;
        var half = RenderTexture.GetTemporary(picture.Width, picture.Height);
        for (var i = 0; i < iterations; i++)
        {
            Graphics.Blit(picture, half, _material, 1);
            Graphics.Blit(half, picture, _material, 2);
        }
        RenderTexture.ReleaseTemporary(half);
    }

    /// <summary>How many times the picture is blurred once the fade has ended.</summary>
    private int RestingIterations => Math.Min(_iteration, 1);

    private Color CurrentTint { get => _material.Properties.GetColor(Tint); set => _material.Properties.SetColor(Tint, value); }

    private static RenderTexture TakeTexture(float downScale)
    {
        var scale = 1 + (downScale - 1) * Screen.Width / UsualWidth;
        return RenderTexture.GetTemporary(Math.Max(1, (int)(Screen.Width / scale)), Math.Max(1, (int)(Screen.Height / scale)));
    }

    private void DropPicture()
    {
        RenderTexture.ReleaseTemporary(_picture);
        _picture = null;
    }

    private void Switch(bool on)
    {
        Enabled = on;
        _camera.Enabled = on;
    }

    private void FadeIn(GaussianBlurParam? param, Action? complete)
    {
        _numberOfIterations = _iteration;
        var fade = FadeTo(param ?? GetDefaultParams(), FadeTime);
        if (_iteration > 1)
            fade.Join(FadeIterations(1, FadeTime));
        Play(fade, complete);
    }

    private void HandOver(int layer, Action? complete)
    {
        var next = GetClosestBlurParamsStack(layer) is { Count: > 0 } closest ? closest.Peek() ?? GetDefaultParams() : null;
        if (_below is not null && CameraRenderLayer.Top is { } top && top.Object.Layer == layer)
        {
            Sharpen(layer, _below, next ?? _below, complete);
            return;
        }
        CameraRenderLayer.RemoveRenderLayer(layer);
        _below = null;
        DropPicture();
        if (next is not null)
            Play(FadeTo(next, ChangeTime), complete);
        else
            complete.Raise();
    }

    /// <summary>Fades the topmost layer back to how it is drawn without blur.</summary>
    private void Sharpen(int layer, GaussianBlurParam below, GaussianBlurParam next, Action? complete)
    {
        _leaving = layer;
        var fade = FadeToSharp(ChangeTime)
            .Join(Tween.Color(() => below.Color, c => below.Color = c, next.Color, ChangeTime))
            .Join(Tween.Float(() => below.DownScale, s => below.DownScale = s, next.DownScale, ChangeTime));
        Play(fade, () =>
        {
            (_leaving, _below) = (null, null);
            CameraRenderLayer.RemoveRenderLayer(layer);
            DropPicture();
            (CurrentTint, CurrentDownScale, _numberOfIterations) = (below.Color, below.DownScale, RestingIterations);
            complete.Raise();
        });
    }

    private void FadeOut(int layer, Action? complete)
    {
        _leaving = layer;
        Play(FadeToSharp(FadeTime), () =>
        {
            _leaving = null;
            CameraRenderLayer.RemoveRenderLayer(layer);
            Switch(false);
            foreach (var (_, stack) in _blurParams)
                stack.Clear();
            complete.Raise();
        });
    }

    private Sequence FadeToSharp(float seconds) => FadeTo(new() { Color = Color.White, DownScale = 1 }, seconds).Join(FadeIterations(0, seconds));

    private Sequence FadeTo(GaussianBlurParam param, float seconds) => new Sequence()
        .Join(Tween.Color(() => CurrentTint, c => CurrentTint = c, param.Color, seconds))
        .Join(Tween.Float(() => CurrentDownScale, s => CurrentDownScale = s, param.DownScale, seconds).With(Eases.OutQuart));

    // Rounded up: the last pass is needed for as long as the picture is smaller than the screen.
    private Tween FadeIterations(int end, float seconds) =>
        Tween.Float(() => _numberOfIterations, n => _numberOfIterations = (int)MathF.Ceiling(n), end, seconds);

    /// <summary>Starts a fade in place of the running one. Whoever waits for that one goes on.</summary>
    private void Play(Sequence fade, Action? complete)
    {
        var before = _fade;
        _fade = fade.EndWith(this).OnKilled(complete.Raise);
        before?.Kill();
    }
}
