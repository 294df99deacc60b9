using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A tool that removes obstacles or waste: a rake or a hammer. Its animation stands still until it is used.</summary>
public sealed class TokenCleaner : TokenBooster
{
    /// <summary>How much nearer to the camera a working cleaner is drawn, in world units, so that its target does not cover it.</summary>
    private const float WorkingLift = 25;

    public CleanerConfig? Config => TokenConfig as CleanerConfig;
    public override bool CanBeMerged => false;

    protected override string AnimationAddress => $"AnimatedTokens/{Type}_Animation_Run_{Level}";
    protected override bool NeedsAnimation => true;
    protected override string IdleAnimationName => $"{Type}Idle";

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        DisableMaxLevelIndicator();
    }

    /// <summary>Plays the idle clip once in place of a loop.</summary>
    public override void LoopAnimation() => StopAnimation(false);

    /// <summary>Plays the clip of the cleaner at work. When the task ends, the cleaner is no longer visible.</summary>
    public Task ApplyAnimation()
    {
        if (AnimationData is TokenCleanerAnimation { SeparatedObject: { } part })
            part.SetPositionZ(Wrapper.Position.Z - WorkingLift);
        return PlayOnce($"{Type}Action").DoneWith(Alive);
    }

    public override string GetInfoBarTitle() => TokenTexts.OfInfoBar(Type);

    public override string ToolTip()
    {
        var targets = (Config?.TargetTokens ?? []).Select(static type => TokenQuads.Of(type, TokensConfig.GetMaxLevel(type))).ToList();
        if (targets.Count > 1)
            targets.Insert(targets.Count - 1, Texts.Common.SmallOr);
        return $"{(Type == TokenType.Rakes ? Texts.Tooltip.RakesCleaner : Texts.Tooltip.TokenCleaner)} {string.Join(' ', targets)}";
    }
}
