using Lumora.Online;

namespace Lumora;

/// <summary>An overlay that covers the screen with a picture, a tip for the player and, if asked for, a progress bar.</summary>
public sealed class SplashFadeRecyclable : FadeRecyclable, IProgress<float>, Velmoran.UI.IReceivable
{
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private ProgressBar _progressBar = null!;
    [Stored] private BaseButton _buttonSupport = null!;
    [Stored] private Text _tipsText = null!;

    public void SetSplash(Sprite? sprite) => _image.Sprite = sprite;

    public override void Out() => _fadeGroup.SetAlpha(0);

    public override Tween DOIn(float value, float duration, Color32 color)
    {
        _tipsText.ShowTip();
        return _fadeGroup.Fade(value, duration, FadeElements.All);
    }

    public override Tween DOOut(float value, float duration)
    {
        _progressBar.Value = 1;
        return _fadeGroup.Fade(value, duration, FadeElements.All);
    }

    public override void ShowProgress(bool value) => _progressBar.Object.SetActive(value);
    public void Report(float value) => _progressBar.Value = value;

    public void OnReceived()
    {
        _progressBar.SetValue(0, animated: false);
        ShowProgress(false);
        // The overlay stays invisible while its picture loads.
        _fadeGroup.SetAlpha(0);
    }

    protected override void OnWake() => _buttonSupport.Click += OnButtonSupportClick;

    private static void OnButtonSupportClick() => Pellkit.OpenSupportPage("");
}
