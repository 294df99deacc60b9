using Lumora.Data;

namespace Lumora.Merge;

/// <summary>
/// Holds one token on a cell, in storage or in a popup. It creates the token's view, passes its gestures on and plays its motions. A holder comes
/// from the merge pool, and gets its token with <see cref="Init"/>.
/// </summary>
public sealed partial class TokenWrapper : Element, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "TokenWrapper";
    /// <summary>How far a token that lies still stands in front of its cell, in units of the world.</summary>
    public const float RestingZ = -1;

    [Stored] private TokenDragElement _dragElement = null!;
    [Stored] private Transform _container = null!;
    [Stored] private Image _taskHighlight = null!;
    [Stored] private Image _webBackground = null!;
    [Stored] private Image _checkImage = null!;
    [Stored] private Transform _checkTransform = null!;

    private TokenSelector? _selector;
    private Tween? _checkTween;
    private bool _isCovered;
    // How many callers hold the token at the moment.
    private int _holds;

    public static event Action<TokenWrapper>? Inited, Upgraded, Reloaded, CheckStateUpdated;
    /// <summary>Raised when this object is about to return to its pool. It still has its token.</summary>
    public static event Action<TokenWrapper>? Released;

    public GameController GameController { get; private set; } = null!;
    /// <summary>
    /// The view that shows the token. Null while this object waits in its pool, so check <see cref="HasToken"/> after a merge or a wait.
    /// </summary>
    public BaseToken Token { get; private set; } = null!;
    public bool HasToken => Token != null;
    /// <summary>The saved record of the token. While this object waits in its pool, it is still the record of the last token.</summary>
    public TokenData TokenData { get; private set; } = null!;
    public int I => TokenData.I;
    public int J => TokenData.J;
    public (int I, int J) Index => (I, J);

    public TokenDragElement DragElement => _dragElement;
    public Transform Container => _container;

    /// <summary>
    /// Whether the token cannot be used now, because it is covered or busy. Searches pass it over, and no other token changes places with it.
    /// </summary>
    public bool IsDisabled => _isCovered || _holds > 0;
    public bool HintAvailable { get; private set; }
    /// <summary>Whether an order on the strip asks for this token.</summary>
    public bool IsQuestItem { get; private set; }
    public bool IsCheckEnabled { set => _checkTransform.Object.SetActive(value); }

    /// <summary>Whether the token's next view appears by growing out of a box that has opened.</summary>
    public bool IsBoxSpawn { get; set; }
    public bool IsBubbleSpawn { get; set; }

    public void Init(TokenData tokenData, GameController gameController)
    {
        GameController = gameController;
        ReplaceToken(tokenData);
        _checkImage.SetAlpha(1);
        SetChecked(false, false);
        _dragElement.Centre();
        Inited.Raise(this);
    }

    public void SetSize(float size) => _dragElement.BoxCollider!.Size = new(size);
    public void OnSetupOnGrid() => Token.OnSetupOnGrid();
    public bool DataIsEquals(TokenData tokenData) => HasToken && TokenData.Type == tokenData.Type && TokenData.Level == tokenData.Level;
    public bool CanUpgrade(TokenWrapper other) => Token.CanMerge(other.Token) && !IsHeldBack;
    /// <summary>Whether the token must not be merged, because a beginner's orders need it at its present level.</summary>
    public bool IsHeldBack => GameController.GetMechanics<OverMergeLockMechanics>()?.IsMergeAvailable(this) == false;

    /// <summary>Shows the token anew after its saved state has changed, as when it has come out of a box.</summary>
    public void ReloadToken() => ReloadToken(TokenData);

    /// <summary>Replaces the token by another one on the same cell.</summary>
    public void ReloadToken(TokenData data)
    {
        (data.I, data.J) = Index;
        Init(data, GameController);
        OnSetupOnGrid();
        Reloaded.Raise(this);
    }

    /// <summary>Turns the token into the next level of its chain, on the same cell. Nothing else of the old token is kept.</summary>
    public void Upgrade()
    {
        StopPulse();
        var data = TokensConfig.GetConfig(TokenData.Type, TokenData.Level + 1)!.CreateData(null);
        (data.I, data.J) = Index;
        ReplaceToken(data);
        PlayEffect("MergeSparkleVfx", Position.Z - 0.25f);
        Token.OnSetupOnGrid();
        Token.ShowUpgrade(true);
        Upgraded.Raise(this);
    }

    public void Select()
    {
        if (_selector != null)
            return;
        _selector = MergePool.Get<TokenSelector>("TokenSelector")!;
        _selector.SetupToParent(this);
        _selector.DoBreathe();
    }

    public void Deselect()
    {
        StopPulse();
        ReleaseSelector();
        if (Token is ITokenTimerUpdatable timed)
            timed.TimerTitleText = null;
    }

    public void ReleaseSelector()
    {
        MergePool.Release(_selector);
        _selector = null;
    }

    /// <summary>Fades the token, for example when the dragged booster cannot be used on it.</summary>
    public void DoFade(float fade)
    {
        _checkImage.DOFade(fade, BaseTokenView.FadeTime);
        Token.DoFade(fade, Eases.Linear).Forget();
    }

    /// <summary>Shows or hides the check mark and the green cell of a token that an order asks for. A dragged token gets none.</summary>
    public void SetChecked(bool value, bool withAnimation)
    {
        if (value && _dragElement.IsDragging)
            return;
        _checkTween?.Kill();
        if (withAnimation && (value || _taskHighlight.Object.ActiveSelf))
            AnimateCheck(value);
        else
            ShowCheck(value);
        IsQuestItem = value;
        CheckStateUpdated.Raise(this);
    }

    /// <summary>
    /// Keeps the token from being touched or found by searches, and ends a drag. This lasts until <see cref="Free"/> has been called as often, or the
    /// token has left the board.
    /// </summary>
    public void Hold()
    {
        _holds++;
        _dragElement.LetGo();
        _dragElement.Object.SetActive(false);
    }

    public void Free()
    {
        _holds--;
        _dragElement.Object.SetActive(DragEnabled);
    }

    public void OnReceived()
    {
        _holds = 0;
        IsAwaited = false;
        IsCheckEnabled = true;
    }

    public void OnReleased()
    {
        _dragElement.Abandon();
        Released.Raise(this);
        _wasMovedByDrag = IsBoxSpawn = IsBubbleSpawn = false;
        StopUpgradeHint(false);
        _container.KillTweens();
        (_container.LocalPosition, _container.LocalScale) = (Vector3.Zero, Vector3.One);
        ReleaseSelector();
        ReleaseToken();
    }

    private void ReplaceToken(TokenData data)
    {
        ReleaseToken();
        TokenData = data;
        Token = GameController.GetToken(data);
        Token.Object.SetupToParent(_container.Object);
        Token.Init(data, GameController);
        Token.OnSetupOnWrapper(this);
        Name = $"{Token.Name} [Wrapper]";

        _isCovered = !Token.IsActive;
        HintAvailable = Token.IsHintAvailable;
        _dragElement.CanDrag = Token.CanDrag;
        _dragElement.BoxCollider!.Enabled = Token.CanClick;
        _webBackground.Object.SetActive(data.Modifier is LockedTokenModifier && GameController.IsMainBoard && ConstantsConfig.MergeArtConfig.UseNewWebBackground);
        Appear();
    }

    private void ReleaseToken()
    {
        MergePool.Release(Token);
        Token = null!;
    }

    private void Appear()
    {
        if (IsBoxSpawn)
        {
            Token.Transform.SetLocalScaleXY(0);
            Token.Transform.DOScaleXY(1, 0.35f).With(Eases.OutBack);
        }
        if (IsBubbleSpawn)
            SpawnedFrom(Position, Vector3.Zero, null);
        // A holder that has just come from the pool has no place yet, and no old view to hide.
        if (!IsBoxSpawn && !IsBubbleSpawn && Parent != null)
            PlayEffect("CloudsDisappearVfx", Position.Z - 10);
        IsBoxSpawn = IsBubbleSpawn = false;
    }

    private void PlayEffect(string key, float z) => GameController.Grid.PlayEffect(key, Position with { Z = z });

    private void ShowCheck(bool value)
    {
        _checkImage.Object.SetActive(value);
        _taskHighlight.Object.SetActive(value);
        _checkTransform.SetLocalScaleXY(value ? 1 : 0);
        _taskHighlight.SetAlpha(value ? 1 : 0);
    }

    private void AnimateCheck(bool value)
    {
        if (value && !IsQuestItem)
            Sounds.Merge.m_obj_collect_true.PlaySound();
        _checkImage.Object.SetActive(true);
        _taskHighlight.Object.SetActive(true);
        _checkTween = new Sequence()
            .Append(_checkTransform.DOScaleXY(value ? 1 : 0, 0.2f).With(value ? Eases.OutBack : Eases.InBack))
            .Join(_taskHighlight.DOFade(value ? 1 : 0, 0.2f))
            .OnCompleted(() => ShowCheck(value))
            .BindTo(this);
    }

    private static Sequence ScaleSteps(Transform target, params ReadOnlySpan<(float Scale, float Seconds)> steps)
    {
        var sequence = new Sequence();
        foreach (var (scale, seconds) in steps)
            sequence.Append(target.DOScaleXY(scale, seconds).With(Eases.InOutSine));
        sequence.BindTo(target);
        return sequence;
    }
}
