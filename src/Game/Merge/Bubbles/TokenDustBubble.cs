using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A bubble of waste that the vacuum leaves. It cannot be bought open, and opens by itself when its time is up.</summary>
public sealed class TokenDustBubble : TokenBubble
{
    public DustBubbleTokenModifier DustBubbleModifier => (DustBubbleTokenModifier)Modifier;

    public override bool CanDropInStorage => false;
    public override int TotalTime => DustBubbleModifier.TotalTime;

    protected override float DelayBeforePopCompleted => 0.5f;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        DisableMaxLevelIndicator();
    }

    public override void PopBubble()
    {
        if (IsOpened)
            return;
        ShrinkToken();
        SkipTimer(fromAds: false);
    }

    public override string GetInfoBarTitle() => Texts.InfoBar.DustBubble;
    public override string ToolTip() => Texts.Tooltip.DustBubble;
    public override ButtonsFlowParams? GetInfoPanelParams() => IsOpened ? null : TimeOnly();
}
