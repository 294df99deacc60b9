namespace Lumora.Merge;

/// <summary>A speech bubble over a token, with the thing in it that the token wants.</summary>
public sealed class CallToActionPopupBubble : Component, Velmoran.ObjectPool.IReleasable
{
    private const float ShownTime = 3.3f;

    [Stored] private Transform _container = null!;
    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;

    private Tween? _sequence;
    private bool _isShown;

    /// <summary>One round of the loop has ended.</summary>
    public event Action? Showed;

    public void Init(TokenType type, int level, bool startLoop, float interval, float nativeSize)
    {
        Collapse();
        SetToken(type, level, nativeSize);
        if (startLoop)
            Loop(interval);
    }

    public void InitWithCustomSprite(Sprite sprite, float nativeSize)
    {
        Collapse();
        _tokenSpriteElement.Cancel();
        _tokenSpriteElement.Icon.Sprite = sprite;
        _tokenSpriteElement.SetNativeSize(nativeSize);
        _tokenSpriteElement.ShowIcon();
    }

    public void SetToken(TokenType type, int level, float nativeSize) => _tokenSpriteElement.LoadIcon(type, level, nativeSize).Forget();

    /// <summary>Waits so many seconds, shows itself for a while, and begins again. Nothing while it loops already.</summary>
    public void Loop(float interval)
    {
        if (_sequence is { IsRunning: true })
            return;
        _sequence = new Sequence().Interval(interval).Append(Show()).Interval(ShownTime).Append(Hide()).Call(() => Showed.Raise()).Loop(-1).BindTo(this);
    }

    public void UpdateLoop(float interval)
    {
        StopLoop();
        Loop(interval);
    }

    public void StopLoop()
    {
        _sequence?.Kill();
        if (_isShown)
            Hide();
    }

    public Tween Show()
    {
        var popIn = new Sequence().Call(() => _container.Object.SetActive(_isShown = true)).Append(_container.DOScaleXY(1.1f, 0.2f).With(Eases.OutSine));
        foreach (var (scale, seconds) in (ReadOnlySpan<(float, float)>)[(0.92f, 0.2f), (1.05f, 0.16f), (0.98f, 0.14f), (1.02f, 0.12f), (1, 0.1f)])
            popIn.Append(_container.DOScaleXY(scale, seconds).With(Eases.InOutSine));
        return popIn.BindTo(this);
    }

    public Tween Hide() => new Sequence()
        .Call(() => _isShown = false)
        .Append(_container.DOScaleXY(1.1f, 0.15f).With(Eases.OutQuad))
        .Append(_container.DOScaleXY(0, 0.1f).With(Eases.OutQuad))
        .Call(Collapse)
        .BindTo(this);

    public Tween DoFade(float fade, float duration) => _tokenSpriteElement.DOFade(fade, duration, multiply: true);

    public void OnReleased()
    {
        _tokenSpriteElement.Cancel();
        _tokenSpriteElement.SetAlpha(_tokenSpriteElement.BaseAlpha);
        Collapse();
    }

    private void Collapse() => _container.SetLocalScaleXY(0).Object.SetActive(_isShown = false);
}
