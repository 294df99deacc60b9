using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A token that is frozen in ice. Its record keeps its own type and level, while those of the ice are in its saved state.</summary>
public sealed class TokenIceCube : Token
{
    [Stored] private BaseTokenView _iceToken = null!;

    public IceCubeTokenModifier Modifier { get; private set; } = null!;
    /// <summary>The settings of the ice, or null if the catalogue has none.</summary>
    public ObstacleWasteConfig? Config => TokensConfig.GetConfig(Modifier.TokenType, Modifier.LastLevel) as ObstacleWasteConfig;

    public override bool CanDrag => false;
    public override bool CanBeMerged => false;
    public override bool CanDropInStorage => false;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        Modifier = (IceCubeTokenModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        _iceToken.SetAlpha(1);
        ShowIce();
    }

    /// <summary>Lowers the ice by one level. Must not be called at the last level, where the ice is removed instead.</summary>
    public void ReduceLevel()
    {
        Modifier.LastLevel--;
        ShowIce();
        GameController.Grid.PlayEffect("CloudsDisappearVfx", _iceToken.Transform.Position - new Vector3(0, 0, 10));
    }

    public override Task DoFade(float fade, Ease ease)
    {
        _iceToken.DoFade(fade, ease).Forget();
        return base.DoFade(fade, ease);
    }

    public override void SetAlpha(float value)
    {
        _iceToken.SetAlpha(value);
        base.SetAlpha(value);
    }

    public override void StopFade()
    {
        _iceToken.StopFade();
        base.StopFade();
    }

    public override ButtonsFlowParams? GetInfoPanelParams() => null;
    public override string ToolTip() => Texts.Tooltip.TokenObstacleWaste(TokenQuads.CleanerOf(Modifier.TokenType), TokenQuads.Of(Modifier.TokenType, Modifier.LastLevel));
    public override string GetInfoBarTitle() => TokenTexts.OfInfoBar(Modifier.TokenType);

    public override void OnReleased()
    {
        base.OnReleased();
        _iceToken.Icon.Cancel();
    }

    private void ShowIce() => _iceToken.Icon.LoadIcon(Modifier.TokenType, Modifier.LastLevel).Forget();
}
