using Reward = Lumora.Merge.RewardConfig.TokenConfig;

namespace Lumora.Merge;

/// <summary>The cushion on the order strip on which earned tokens wait. A tap on it or a swipe down puts the top token on the board.</summary>
public sealed class TaskRewardsBlock : ListElement, ITaskVisibilityLevel, IClickable, IHoldable, ICancelable, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "TaskRewardsBlock";
    /// <summary>
    /// The y position below which a touch must end to count as a swipe down. It lies below the touch area, so that a swipe does not count as a tap
    /// too.
    /// </summary>
    private const float SwipeLimitY = -1.5f;
    private const float BounceDelay = 3, JumpHeight = 1.25f;

    [Stored] private TokenSpriteElement _tokenSpriteElement = null!;
    [Stored] private Text _countText = null!;
    [Stored] private BaseUiAnimation _counterAnimations = null!;
    /// <summary>The cushion on which the tokens lie, with its glow. It shrinks away when the last token has been taken.</summary>
    [Stored] private Transform _stand = null!;
    [Stored] private ParticleSystem _glowVfx = null!, _ringVfx = null!;
    [Stored] private ShinyImageAnimation _shinyImage = null!;
    [Stored] private PunchScaleContainer _punchScaleContainer = null!;
    [Stored] private FadeGroup _fadeGroup = null!;

    private readonly Stack<Reward> _rewardsStack = [];
    private readonly List<Token> _flying = [];
    private GameController _gameController = null!;
    private Tween? _changeTween, _shrinkTween;
    private bool _isHidden, _counterEnabled, _isPressed, _isPlacing;

    /// <summary>
    /// Raised when the last token has been taken and the cushion has shrunk away. All listeners are removed when it returns to the pool.
    /// </summary>
    public event Action? Hidden;
    /// <summary>Raised when the player has taken a token from the cushion and it is flying to its cell.</summary>
    public static event Action? StaticClick;
    public static event Action<TokenData>? TokenSpawned;

    public float VisibilityLevel => 5;
    public int Count => _rewardsStack.Count;
    /// <summary>The token on top of the cushion, which is placed next. Throws when there is none.</summary>
    public Reward LastReward => _rewardsStack.Peek();

    /// <summary>Puts the given tokens on the cushion. It stays hidden until it is shown, or until another token arrives.</summary>
    public void Init(GameController gameController, List<Reward>? rewards = null)
    {
        (_gameController, _isHidden, _counterEnabled, _isPressed) = (gameController, true, false, false);
        _fadeGroup.SetAlpha(0);
        _counterAnimations.Hide();
        _tokenSpriteElement.Transform.SetLocalScaleXY(1);
        Stack(rewards ?? []);
        if (Count > 0)
            SetupLast().Forget();
    }

    public void Show(bool playVfx)
    {
        if (!_isHidden)
            return;
        _isHidden = false;
        _stand.SetLocalScaleXY(1);
        if (playVfx)
            PlayVfx();
        StartBounce();
        _fadeGroup.Fade(1, 0.2f, FadeElements.All);
    }

    public void PlayVfx()
    {
        if (!_isHidden && !_glowVfx.IsEmitting)
            _glowVfx.Play();
    }

    /// <summary>Adds the given number of equal tokens. On screen, only one token jumps onto the cushion.</summary>
    public void Add(Reward reward, int amount, RewardFlight flight)
    {
        for (var i = 0; i < amount; i++)
            Push(reward);
        _changeTween?.Kill(complete: true);

        var token = MergePool.Get<Token>("Token")!;
        _flying.Add(token);
        token.Init(new() { Type = reward.TokenType, Level = reward.TokenLevel }, _gameController);
        token.DisableMaxLevelIndicator();
        // The token is placed beside the block and not in it, because a new block is still invisible. It passes in front of all cards and counters.
        token.Object.SetupToParent(Object.Parent!);
        var view = token.Transform;
        view.Position = flight.From with { Z = Math.Min(Position.Z, flight.From.Z) - 3 };
        if (flight.BaseScale != Vector3.Zero)
            view.LocalScale = flight.BaseScale;

        var target = Parent!.ToLocal(_tokenSpriteElement.Transform.Position) with { Z = view.LocalPosition.Z };
        var way = new Sequence();
        if (flight.Scaled)
            way.Append(view.DOScaleXY(1.1f, 0.2f).With(Eases.InOutBack));
        way.Append(view.JumpLocal(target, JumpHeight, 1, flight.Duration).With(Eases.InQuart))
            .Join(view.DOScaleXY(1, flight.Scaled ? 0.2f : flight.Duration).With(Eases.OutBack).After(flight.Scaled ? 0.3 : 0))
            .OnCompleted(() => Land(token).Forget())
            .BindTo(token);
    }

    public void AddInstantly(Reward reward)
    {
        Push(reward);
        Show(playVfx: true);
        SetupLast().Forget();
    }

    /// <summary>Updates the cushion after a token has been removed from the board's reward queue without being placed.</summary>
    public void UpdateRewards()
    {
        Stack(_gameController.TaskRewardsDataManager.Rewards);
        SetupLast().Forget();
    }

    public void StartBounce()
    {
        _shinyImage.StartShine(BounceDelay);
        _punchScaleContainer.StartPunch(BounceDelay);
    }

    public void StopBounce()
    {
        _shinyImage.StopShine();
        _shinyImage.Reset();
        _punchScaleContainer.StopPunch(true);
    }

    public void OnClick()
    {
        if (_isPlacing || _isHidden || Count == 0)
            return;
        _isPlacing = true;
        TokenData? placed;
        try
        {
            placed = PlaceLast();
        }
        finally
        {
            _isPlacing = false;
        }
        if (placed is null)
            return;
        StaticClick.Raise();
        TokenSpawned.Raise(placed);
    }

    public void OnDown(InputPoint point) => _isPressed = true;
    public void OnHold(InputPoint point) { }
    public void OnCancel() => _isPressed = false;

    public void OnRelease(InputPoint point)
    {
        var isSwipe = _isPressed && Transform.ToLocal(new(this.PlaceOf(point), 0)).Y <= SwipeLimitY;
        _isPressed = false;
        if (isSwipe)
            OnClick();
    }

    public void OnReleased()
    {
        Hidden = null;
        StopVfx();
        _tokenSpriteElement.Cancel();
        _flying.ForEach(MergePool.Release);
        _flying.Clear();
    }

    protected override void OnWake() => _punchScaleContainer.Scaled += () => _ringVfx.Play();

    /// <summary>
    /// Sorts the waiting tokens anew: a hoop on top, then everything that produces, then the rest, and in each group the newest first.
    /// </summary>
    private void Stack(List<Reward> queue)
    {
        var basket = queue.FindLastIndex(static reward => reward.TokenType == TokenType.Basket);
        _rewardsStack.Clear();
        foreach (var (_, reward) in queue.Index().OrderBy(r => r.Index == basket ? 2 : TokenHelper.IsProducer(r.Item.TokenType) ? 1 : 0))
            Push(reward);
    }

    private void Push(Reward reward)
    {
        // An emptied block that is still shrinking stays after all, because it has a reward again.
        _shrinkTween?.Kill();
        _rewardsStack.Push(reward);
    }

    private async Task Land(Token token)
    {
        // The player may have placed the token while it was still flying.
        if (Count > 0)
        {
            if (_isHidden)
                Show(playVfx: true);
            else
                Swell();
            _ringVfx.Play();
            await SetupLast().WaitAsync(token.Alive);
            // The flown token covers the block until that has faded in.
            await Wait.Until(() => Transform.Opacity == 1 || _isHidden || _changeTween is { IsRunning: true }, token.Alive);
        }
        _flying.Remove(token);
        MergePool.Release(token);
    }

    private void Swell()
    {
        StopBounce();
        _changeTween?.Kill();
        _changeTween = _tokenSpriteElement.Transform.Change(StartBounce);
    }

    private TokenData? PlaceLast()
    {
        if (_gameController.Grid.GetFree() is not { } cell)
        {
            _gameController.NoEmptyCells(Position);
            return null;
        }
        var reward = _rewardsStack.Pop();
        SetupLast().Forget();
        if (TokensConfig.GetConfig(reward.TokenType, reward.TokenLevel) is not { } config)
        {
            Log.Error($"Config for {reward.TokenType}, {reward.TokenLevel} not found");
            return null;
        }
        var data = config.CreateData(reward.CustomData);
        (data.I, data.J) = (cell.I, cell.J);
        Sounds.Merge.tap_highlighted.PlaySound();
        DataFolder.WriteTogether();
        _gameController.TaskRewardsDataManager.OnRewardSpawned(reward);
        _gameController.Grid.SpawnWithAnimation(data, _tokenSpriteElement.Transform.Position);
        return data;
    }

    /// <summary>Shows the top token and the number of waiting tokens. The task ends when the picture has been loaded.</summary>
    private Task SetupLast()
    {
        if (Count > 1)
            _countText.Value = $"{Count}";
        if (_counterEnabled != Count > 1)
        {
            _counterEnabled = Count > 1;
            _counterAnimations.Switch(_counterEnabled, animated: true);
        }
        if (Count > 0)
            return _tokenSpriteElement.LoadIcon(LastReward.TokenType, LastReward.TokenLevel);
        Hide();
        return Task.CompletedTask;
    }

    private void Hide()
    {
        _isHidden = true;
        _changeTween?.Kill(complete: true);
        _tokenSpriteElement.Cancel();
        _tokenSpriteElement.HideIcon();
        StopVfx();
        StopBounce();
        _shrinkTween?.Kill();
        _shrinkTween = _stand.DOScaleXY(0, 0.35f).With(Eases.InBack).OnCompleted(() => Hidden.Raise());
    }

    private void StopVfx()
    {
        _glowVfx.Stop(clear: true);
        _ringVfx.Stop(clear: true);
    }
}
