using System.Globalization;

namespace Lumora;

/// <summary>A ring that counts down the seconds for a decision, with a ticking sound, a spark at its end and a pulsing glow.</summary>
public sealed class RadialProgressBar : Element
{
    private const float FadeTime = 0.25f;

    private static readonly int Brightness = Shader.PropertyId("_Brightness");
    private static readonly int GlowColor = Shader.PropertyId("_Color");

    [Stored] private float _t = 1;
    [Stored] private Text _counter = null!;
    /// <summary>The colours of the ring by the share of time that is left. The other two gradients do the same for the spark and the glow.</summary>
    [Stored] private Gradient _gradient = new();
    [Stored] private Gradient _trailGradient = new();
    [Stored] private Gradient _glowGradient = new();
    /// <summary>The images of the ring. The first one is the part that empties.</summary>
    [Stored] private List<Image> _innerImages = [];
    [Stored] private Image _glowInnerImage = null!;
    [Stored] private ParticleSystem _fxTrail = null!;
    /// <summary>The distance from the middle of the ring to the spark.</summary>
    [Stored] private float _fxDistance;
    [Stored] private float _pulseDuration = 0.5f;

    private float _time;
    private int _roundedTime;
    private Tween? _tween, _pulseTween;

    public event Action? TimerEnd;

    /// <summary>The share of time that is left, from 0 to 1.</summary>
    public float T
    {
        get => _t;
        set
        {
            _t = value.Clamp01();
            if ((int)MathF.Ceiling(_t * _time) is var seconds && seconds != _roundedTime)
            {
                Sounds.UI.continue_count.PlaySound();
                ShowSeconds(seconds);
            }
            _glowInnerImage.FillAmount = _innerImages[0].FillAmount = _t;
            foreach (var image in _innerImages)
                image.Color = _gradient.Evaluate(_t);
            _glowInnerImage.Block.SetColor(GlowColor, _glowGradient.Evaluate(_t));
            _glowInnerImage.MeshRenderer.SetProperties(_glowInnerImage.Block);
            _fxTrail.StartColor = _trailGradient.Evaluate(_t);
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 - MathF.Tau * _t);
            _fxTrail.SetLocalPositionXY(_fxDistance * cos, _fxDistance * sin);
        }
    }

    /// <summary>Shows the full ring without starting it.</summary>
    /// <param name="time">The time for the countdown, in seconds.</param>
    public void Init(float time)
    {
        Stop();
        _fxTrail.Stop(clear: true);
        _time = time;
        ShowSeconds((int)MathF.Ceiling(time));
        T = 1;
        // This makes the countdown begin with a tick.
        _roundedTime = -1;
    }

    /// <summary>Starts the countdown, always with the full ring.</summary>
    public void Run()
    {
        Stop();
        _tween = Tween.Progress(t => T = 1 - t, _time).OnStart(StartEffects).OnCompleted(End).EndWith(this);
    }

    public void Pause() => _tween?.Pause();
    public void Continue() => _tween?.Resume();

    protected override void OnWake() => T = _t;

    private void ShowSeconds(int seconds)
    {
        _roundedTime = seconds;
        _counter.Value = seconds.ToString(CultureInfo.InvariantCulture);
    }

    private void SetBrightness(float brightness)
    {
        _glowInnerImage.Block.SetFloat(Brightness, brightness);
        _glowInnerImage.MeshRenderer.SetProperties(_glowInnerImage.Block);
    }

    private void StartEffects()
    {
        _fxTrail.Play();
        _pulseTween = Tween.Progress(SetBrightness, _pulseDuration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo).EndWith(this);
    }

    private void Stop()
    {
        _tween?.Kill();
        _pulseTween?.Kill();
        foreach (var image in _innerImages)
            image.KillTweens();
        SetBrightness(0);
    }

    // The fade starts first, because a handler of the event may begin the next countdown.
    private void End()
    {
        foreach (var image in _innerImages)
            image.DOFade(0, FadeTime);
        TimerEnd.Raise();
    }
}
