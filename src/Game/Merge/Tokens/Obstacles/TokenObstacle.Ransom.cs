/*
 * Keeps the list of tokens that an obstacle demands and shows it as hearts and a speech bubble.
 * The list lies in the obstacle's modifier, and its first entry that is not completed is the one
 * now wanted. Init fills the list before it builds the hearts and the bubble, since both read it.
 * After each payment ApplyRansomToken plays the swallowing, rebuilds the hearts and points the
 * bubble at the next entry.
 */
using Lumora.Localization;

namespace Lumora.Merge;

// What the obstacle asks for, and how it shows that.
public abstract partial class TokenObstacle
{
    private const float BubbleInterval = 30, BubbleIconSize = 0.8f, BubbleZ = -24;
    private const float SwallowTime = 0.5f;

    private CallToActionPopupBubble? _callToActionPopupBubble;

    /// <summary>The next token that the obstacle has to be given before it leaves, or null when it has got all.</summary>
    public RansomTokenData? CurrentRansomToken => Modifier.RansomTokens.Find(static entry => !entry.Completed);
    /// <summary>
    /// An empty list also has no current token, so the count check keeps an obstacle that found
    /// nothing to ask for from passing as paid.
    /// </summary>
    public bool IsRansomPaid => Modifier.RansomTokens.Count > 0 && CurrentRansomToken is null;

    private IEnumerable<HeartItemView> Hearts => _heartsLayout.Elements.Cast<HeartItemView>();
    private int PaidCount => Modifier.RansomTokens.Count(static entry => entry.Completed);

    public bool Wants(TokenWrapper holder) => holder.Token.CanBeMerged && CurrentRansomToken?.Equals(holder.TokenData.Type, holder.TokenData.Level) == true;

    /// <summary>
    /// Plays how the obstacle swallows a token that it has been given, and loses one of its hearts. Cancelled when the obstacle leaves.
    /// </summary>
    public async Task ApplyRansomToken(TokenWrapper wrapper)
    {
        // Read once, so that the wait and the check after it test the same cancellation token.
        var alive = Alive;
        _callToActionPopupBubble?.StopLoop();
        var view = wrapper.Token.Transform;
        view.KillTweens();
        var (start, scale) = (view.LocalPosition, view.LocalScale.X);
        var swallowing = Tween.Progress(t =>
        {
            // The goal is worked out anew at each step, because the bone moves with the animation.
            view.LocalPosition = Vector3.Lerp(start, wrapper.Container.ToLocal(BoneFollower.Position - Vector3.UnitZ), t);
            view.SetLocalScaleXY(scale * (1 - t));
        }, SwallowTime).BindTo(view);
        // InitHearts counts the hearts again from the list, so the paid entry must be marked
        // completed before the heart has broken, or that heart comes back.
        Hearts.LastOrDefault()?.PlayHeartBreaking().OnCompleted(InitHearts);

        await Task.WhenAll(swallowing.Ended(alive), Perform("InTake"));
        alive.ThrowIfCancellationRequested();
        if (CurrentRansomToken is not { } next)
            return;
        _callToActionPopupBubble?.SetToken(next.TokenType, next.Level, BubbleIconSize);
        SetBubbleLoopEnabled(true);
    }

    public void SetBubbleLoopEnabled(bool isEnabled)
    {
        if (!isEnabled)
        {
            _callToActionPopupBubble?.StopLoop();
            return;
        }
        _heartsLayout.Object.SetActive(true);
        _callToActionPopupBubble?.Loop(BubbleInterval);
    }

    public void DisableAttributes()
    {
        _callToActionPopupBubble?.StopLoop();
        _heartsLayout.Object.SetActive(false);
        _timerIndicator.SetVisibility(false);
    }

    public override ButtonsFlowParams? GetInfoPanelParams() => CurrentRansomToken is not { } wanted ? null : new()
    {
        MainButtonParams = new()
        {
            Title = Texts.TokenInfo.Obstacle(PaidCount, Modifier.RansomTokens.Count),
            TargetData = new() { TokenType = wanted.TokenType, Level = wanted.Level },
        },
    };

    private void SetupRansomTokens()
    {
        // A list that is already filled is kept, so the demands and the progress survive another
        // Init.
        if (Modifier.RansomTokens.Count > 0)
            return;
        var (lowest, highest) = (Config.RansomTokensMinLevel, Config.RansomTokensMaxLevel);
        // Products of disposable generators are left out, because these may be used up before the ransom is paid.
        var types = DataManager.FindAll(static token => token.Modifier is not (LockedTokenModifier or DisposableParentTokenModifier))
            .Select(static token => TokensConfig.GetConfig(token.Type, token.Level)).OfType<IParentConfig>()
            .SelectMany(static generator => generator.ChildItems, static (_, child) => child.Item.Type)
            .Distinct().Where(type => TopOf(type) >= lowest).ToList();
        if (types.Count == 0)
            types = [.. TokensConfig.ObstacleEdgeCaseRansomTokens.Where(static type => TopOf(type) > 0)];
        if (types.Count == 0)
        {
            Log.Warning($"[Obstacles] There is nothing that {Type} could ask for.");
            return;
        }
        do
        {
            var type = types.Random();
            var top = TopOf(type);
            // With levels 3 to 6 demanded and a top level of 4, the draw is between 3 and 4. The
            // clamp matters for the edge case types, whose top level may be below the lowest
            // demanded one.
            Modifier.RansomTokens.Add(new() { TokenType = type, Level = Math.Clamp(Chance.Range(lowest, Math.Min(top, highest) + 1), 1, top) });
        }
        while (Modifier.RansomTokens.Count < Config.RansomTokensAmount);

        static int TopOf(TokenType type) => TokensConfig.GetMaxLevel(type, TokenCategory.Regular);
    }

    private void InitHearts()
    {
        ReleaseHearts();
        _heartsLayout.Object.SetActive(true);
        for (var i = PaidCount; i < Modifier.RansomTokens.Count; i++)
        {
            var heart = MergePool.Get<HeartItemView>("HeartItemView")!;
            heart.Init();
            _heartsLayout.Add(heart);
        }
    }

    private void ReleaseHearts()
    {
        foreach (var heart in Hearts)
            MergePool.Release(heart);
        // The hearts have just gone back to the pool, so the layout must not release them a second
        // time.
        _heartsLayout.Clear(release: false);
    }

    private void InitBubble()
    {
        if (CurrentRansomToken is not { } wanted)
            return;
        _callToActionPopupBubble = CallToActionPopupBubble.Over(this, BubbleZ);
        // The random interval keeps several obstacles from speaking at the same time.
        _callToActionPopupBubble.Init(wanted.TokenType, wanted.Level, startLoop: true, Chance.Range(20, 40), BubbleIconSize);
        _callToActionPopupBubble.Showed += UpdateBubbleInterval;
    }

    private void UpdateBubbleInterval()
    {
        // Unsubscribes itself, so only the first wait is random and later ones last 30 seconds.
        _callToActionPopupBubble!.Showed -= UpdateBubbleInterval;
        _callToActionPopupBubble.UpdateLoop(BubbleInterval);
    }

    private void ReleaseBubble()
    {
        // The bubble may be released before it was ever shown, and would otherwise go back to the
        // pool with this handler attached.
        _callToActionPopupBubble?.Showed -= UpdateBubbleInterval;
        MergePool.Release(_callToActionPopupBubble);
        _callToActionPopupBubble = null;
    }
}
