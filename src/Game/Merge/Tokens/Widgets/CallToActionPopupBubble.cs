namespace Lumora.Merge;

/// <summary>A speech bubble over a token, with a picture of what the token wants.</summary>
public sealed class CallToActionPopupBubble : Component, Velmoran.ObjectPool.IReleasable
{
    private const float ShownTime = 3.3f, TipHeight = 0.95f;

    [Stored] private Transform _container = null!;
    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;

    private Tween? _loop;
    private BaseToken? _speaker;
    private float _frontZ;
    private bool _isShown;

    /// <summary>Raised each time the speech bubble has been shown and hidden again.</summary>
    public event Action? Showed;

    /// <summary>Takes a speech bubble from the merge pool and places it over the token. The token has to return it to the pool.</summary>
    /// <param name="frontZ">The depth in the world that lies in front of the board's edge, over which the bubble reaches from the top row.</param>
    public static CallToActionPopupBubble Over(BaseToken token, float frontZ)
    {
        var bubble = MergePool.Get<CallToActionPopupBubble>("CallToActionPopupBubble")!;
        bubble.Object.SetupToParent(token.Object);
        bubble.Transform.SetLocalPositionY(TipHeight);
        (bubble._speaker, bubble._frontZ) = (token, frontZ);
        return bubble;
    }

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

    /// <summary>Shows the bubble for a while each time the interval has passed, in seconds. Does nothing if the bubble is already doing so.</summary>
    public void Loop(float interval)
    {
        if (_loop is { IsRunning: true })
            return;
        // One tween plays all rounds, so a resting board makes no garbage.
        _loop = new Sequence().Interval(interval).Append(Show()).Interval(ShownTime).Append(Hide()).Call(() => Showed.Raise()).Loop(-1).BindTo(this);
    }

    public void UpdateLoop(float interval)
    {
        StopLoop();
        Loop(interval);
    }

    public void StopLoop()
    {
        _loop?.Kill();
        if (_isShown)
            Hide();
    }

    public Tween Show()
    {
        var popIn = new Sequence().Call(ComeToFront).Call(() => _container.Object.SetActive(_isShown = true)).Append(_container.DOScaleXY(1.1f, 0.2f).With(Eases.OutSine));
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
        _loop?.Kill();
        _speaker = null;
        _tokenSpriteElement.Cancel();
        _tokenSpriteElement.SetAlpha(_tokenSpriteElement.BaseAlpha);
        Collapse();
    }

    // A token that is scrolled out of view keeps its bubble behind the masks.
    private void ComeToFront()
    {
        if (_speaker != null)
            Transform.SetPositionZ(_speaker.GameController.Grid.ListView.IsInView(_speaker.Transform.Position) ? _frontZ : _speaker.Transform.Position.Z);
    }

    private void Collapse() => _container.SetLocalScaleXY(0).Object.SetActive(_isShown = false);
}
