using Engine;

namespace Velmoran.UI.FX;

/// <summary>
/// Shows what some layers of the screen draw as one soft, tinted picture behind the layers in front of them. It stands
/// on a camera of its own, drawn after the base layer and before the pages, which is off while nothing is blurred.
/// </summary>
public class GaussianBlur : Component
{
    private const float FadeTime = 0.2f, ChangeTime = 0.3f;

    private static readonly int Tint = Shader.PropertyId("_Color");

    [Stored] private float _downScale = 15;
    [Stored] private int _iteration = 1;
    [Stored] private Color _colorDefault = Color.Black;

    // The order in which one layer takes over from the next.
    private readonly (int Layer, Stack<GaussianBlurParam?> Params)[] _blurParams =
    [
        (LayerHelper.Interactive, []),
        (LayerHelper.Page, []),
        (LayerHelper.Popup, []),
        (LayerHelper.MessageBox, []),
        (LayerHelper.Tutorial, []),
    ];

    private Material _material = null!;
    private Camera _camera = null!;
    private RenderTexture? _picture;
    private int _numberOfIterations;
    private Tween? _fade;
    private bool _isFadingOut;

    /// <summary>How many times smaller the blurred picture is than the screen.</summary>
    public float CurrentDownScale { get; set; } = 1;

    private protected CameraRenderLayer CameraRenderLayer { get; set; } = null!;
    private protected bool IsFading => _fade is { IsRunning: true };
    private protected bool HasPicture => _picture != null;

    /// <summary>Done when the blur is in, or has made way for another one.</summary>
    public Task StartEffectAsync(int layer, GaussianBlurParam? param = null)
    {
        var done = new TaskCompletionSource();
        StartEffect(layer, done.SetResult, param);
        return done.Task;
    }

    /// <inheritdoc cref="StartEffectAsync"/>
    public void StartEffect(int layer, Action? complete, GaussianBlurParam? param = null)
    {
        // A blur on its way out gives its layer back first. The new one goes on from the strength that it still had.
        if (_isFadingOut)
            _fade!.Kill();
        Switch(true);
        CameraRenderLayer.AddRenderLayer(layer);
        DropPicture();
        GetBlurParamsStack(layer)!.Push(param);
        if (param is { Fast: true })
        {
            _fade?.Kill();
            FadeInFast(param);
            complete.Raise();
        }
        else
        {
            FadeIn(param, complete);
        }
    }

    public Task StopEffectAsync(int layer)
    {
        var done = new TaskCompletionSource();
        StopEffect(layer, done.SetResult);
        return done.Task;
    }

    /// <summary>Takes its time also for a layer that is not blurred.</summary>
    public void StopEffect(int layer, Action? complete)
    {
        if (_isFadingOut)
            _fade!.OnKilled(complete.Raise);
        else if (CameraRenderLayer.IsLastLayer(layer))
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

    /// <summary>Those of the layer just before this one.</summary>
    public Stack<GaussianBlurParam?>? GetClosestBlurParamsStack(int layer)
    {
        var index = Array.FindIndex(_blurParams, p => p.Layer == layer);
        return index == 0 ? null : _blurParams[index < 0 ? ^1 : index - 1].Params;
    }

    protected override void OnWake()
    {
        _material = new(Shader.Find("Velmoran/GaussianBlur"));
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
        _picture = TakeTexture();
        CameraRenderLayer.Render(_picture);
        if (_numberOfIterations == 0)
            return;
        var half = TakeTexture();
        for (var i = 0; i < _numberOfIterations; i++)
        {
            Graphics.Blit(_picture, half, _material, 1);
            Graphics.Blit(half, _picture, _material, 2);
        }
        RenderTexture.ReleaseTemporary(half);
    }

    private Color CurrentTint { get => _material.Properties.GetColor(Tint); set => _material.Properties.SetColor(Tint, value); }

    private RenderTexture TakeTexture() =>
        RenderTexture.GetTemporary(Math.Max(1, (int)(Screen.Width / CurrentDownScale)), Math.Max(1, (int)(Screen.Height / CurrentDownScale)));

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
            fade.Join(FadeIterations(1));
        Play(fade, complete);
    }

    private void HandOver(int layer, Action? complete)
    {
        CameraRenderLayer.RemoveRenderLayer(layer);
        DropPicture();
        if (GetClosestBlurParamsStack(layer) is { Count: > 0 } closest)
            Play(FadeTo(closest.Peek() ?? GetDefaultParams(), ChangeTime), complete);
        else
            complete.Raise();
    }

    private void FadeOut(int layer, Action? complete)
    {
        _isFadingOut = true;
        Play(FadeTo(new() { Color = Color.White, DownScale = 1 }, FadeTime).Join(FadeIterations(0)), () =>
        {
            _isFadingOut = false;
            CameraRenderLayer.RemoveRenderLayer(layer);
            Switch(false);
            foreach (var (_, stack) in _blurParams)
                stack.Clear();
            complete.Raise();
        });
    }

    private Sequence FadeTo(GaussianBlurParam param, float seconds) => new Sequence()
        .Join(Tween.Color(() => CurrentTint, c => CurrentTint = c, param.Color, seconds))
        .Join(Tween.Float(() => CurrentDownScale, s => CurrentDownScale = s, param.DownScale, seconds).With(Eases.OutQuart));

    // Rounded up: the last pass is needed for as long as the picture is smaller than the screen.
    private Tween FadeIterations(int end) =>
        Tween.Float(() => _numberOfIterations, n => _numberOfIterations = (int)MathF.Ceiling(n), end, FadeTime);

    /// <summary>Takes over from the running fade. Whoever waits for that one goes on.</summary>
    private void Play(Sequence fade, Action? complete)
    {
        var before = _fade;
        _fade = fade.EndWith(this).OnKilled(complete.Raise);
        before?.Kill();
    }
}
