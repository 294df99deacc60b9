/*
 * Starts and stops the highest-level effect of a currency token, and supplies its texts and
 * Collect button. Init starts the effect through RestartVfx and OnReleased ends it through
 * StopVfx. Both rely on _maxLevelVfx, which is set only while an effect is held, so repeated calls
 * change nothing. The button passes Wrapper to ConsumableMechanics for collecting.
 */
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// A token that gives the player an amount of a currency when it is collected. At its highest level it pulses, to remind the player to collect it.
/// </summary>
public sealed class TokenConsumable : Token, ITokenVfxStoppable
{
    private const float PunchDelay = 5;

    [Stored] private PunchScaleContainer _punchAnimation = null!;

    private BasePoolableVfxView? _maxLevelVfx;

    public ConsumableTokenConfig Config => TokensConfig.GetConsumableValue(Type, Level)!;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        base.Init(tokenData, gameController);
        RestartVfx();
    }

    public void RestartVfx()
    {
        // Nothing starts while the token can still be upgraded, already holds an effect, or has a
        // type without one; Gems, for example, needs the key MaxGems.
        if (HasUpgrade || _maxLevelVfx != null || !VFX.Contains($"Max{Type}"))
            return;
        _maxLevelVfx = VFX.Get<BasePoolableVfxView>($"Max{Type}")!;
        _maxLevelVfx.Object.SetupToParent(Icon.Object);
        _maxLevelVfx.Object.SetLayer(Object.Layer, withChildren: true);
        _maxLevelVfx.Play();
        _punchAnimation.StartPunch(PunchDelay);
    }

    public void ForceStopVFX() => StopVfx();

    public void StopVfx()
    {
        if (_maxLevelVfx == null)
            return;
        _maxLevelVfx.Clear();
        _maxLevelVfx.Release();
        // Without this reset RestartVfx would return early, and the next stop would release the
        // same pooled effect twice.
        _maxLevelVfx = null;
        _punchAnimation.StopPunch(scale: true);
    }

    /// <summary>
    /// The switch binds tighter than the plus, so the base text comes first for every type and only
    /// the last line varies.
    /// </summary>
    public override string Info() => $"{base.Info()}\n" + Type switch
    {
        TokenType.Gems => Texts.TokenInfoLabels.TapToGemsFormat(Config.Value),
        TokenType.Energy => Texts.TokenInfoLabels.TapToEnergyFormat(Config.Value),
        _ => $"{Config.Value}",
    };

    public override string ToolTip() => $"{Texts.ToolTip.TapToCollectParams(Config.Value, Config.Currency, TokenHelper.Name((Type, Level)))}\n{base.ToolTip()}";

    public override ButtonsFlowParams GetInfoPanelParams() => new()
    {
        MainButtonParams = new()
        {
            Title = Texts.TokenInfo.Collect,
            ButtonText = $"+{Config.Value}",
            IconSpriteKey = $"Currency/{Config.Currency}",
            ClickCallback = () => GameController.GetMechanics<ConsumableMechanics>()!.CollectConsumable(Wrapper),
        },
    };

    public override void OnReleased()
    {
        StopVfx();
        Icon.Transform.LocalScale = Vector3.One;
        base.OnReleased();
    }
}
