using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// Waste that an obstacle leaves on the board. All its levels share one animated figure, which stands still between its animations.
/// </summary>
public sealed class TokenObstacleWaste : AnimatedToken
{
    public ObstacleWasteConfig Config => (ObstacleWasteConfig)TokenConfig!;
    public ObstacleWasteTokenModifier Modifier { get; private set; } = null!;

    public override bool CanBeMerged => false;
    public override bool CanDropInStorage => false;

    protected override string AnimationAddress => $"AnimatedTokens/{Type}_Animation_Run";
    protected override bool NeedsAnimation => true;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        Modifier = (ObstacleWasteTokenModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        DisableMaxLevelIndicator();
    }

    /// <summary>Plays the idle clip once in place of a loop.</summary>
    public override void LoopAnimation() => StopAnimation(false);

    /// <summary>Plays how the waste comes out of its dust bubble.</summary>
    public void PlayBubblePop() => PopUp().Forget();

    /// <summary>Plays how a cleaner sweeps the waste away. The caller then removes the waste from the board.</summary>
    public Task PlayClean() => PlayOnce($"{Type}Clean{Level}").DoneWith(Alive);

    public override string ToolTip() => Texts.Tooltip.TokenObstacleWaste(TokenQuads.CleanerOf(Type), TokenQuads.Of(Type, Level));
    public override string GetInfoBarTitle() => TokenTexts.OfInfoBar(Type);

    private async Task PopUp()
    {
        if (await PlayOnce($"{Type}Popup{Level}"))
            LoopAnimation();
    }
}
