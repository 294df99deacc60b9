using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A firework on the board, and its look on the way to an order. The mechanic moves its holder.</summary>
public sealed class TokenFirework : AnimatedToken
{
    /// <summary>The angle at which the firework points in its picture and all its clips, in degrees above the right.</summary>
    public const float NoseAngle = 66;
    private const float LiftOffTime = 1.067f;

    /// <summary>The container of everything that turns with the firework: its skeleton, the wick and the trail.</summary>
    [Stored] private Transform _effectsTransform = null!;

    private TokenFireworkEffects? _fireworkEffects;

    /// <summary>The largest number of levels by which the firework lowers a token that an order wants.</summary>
    public int ModeParam => (TokenConfig as FireworkConfig)?.ModeParam ?? 0;

    public override ButtonsFlowParams? GetInfoPanelParams() => TokenConfig is null ? null : new() { MainButtonParams = UseButton() };

    public override string ToolTip()
    {
        var deed = Type switch
        {
            TokenType.CheckmarkFirework => Texts.ToolTip.CompleteToken,
            TokenType.LevelDownFirework => Texts.ToolTip.DecreaseToken,
            _ => "",
        };
        return $"{Texts.ToolTip.TapTo(deed)}\n{(HasUpgrade ? Texts.Page.Merge.WithUpgrade : Texts.ToolTip.MaxLevel)}\n";
    }

    /// <summary>Plays the launch: the wick burns, and the firework crouches and lifts off.</summary>
    public void PlayFlight()
    {
        StopAnimation(false);
        DisableMaxLevelIndicator();
        if (_fireworkEffects != null)
            _fireworkEffects.PlayFlightStart();
        new Sequence()
            .Append(ScaleTo(0.9f, 0.35f)).Interval(0.2).Append(ScaleTo(1.1f, 0.25f)).Append(ScaleTo(1, 0.15f))
            .InsertCall(LiftOffTime, () => PlayIfThere("FireworkFly", loop: false))
            .BindTo(this);
        PlayIfThere("FireworkFlyStart", loop: false);

        Tween ScaleTo(float scale, float seconds) => _effectsTransform.DOScaleXY(scale, seconds).With(Eases.InOutSine);
    }

    /// <summary>Turns the firework so that its nose points along the holder's x axis.</summary>
    public void RotateForFlight() => _effectsTransform.LocalAngles = Icon.Transform.LocalAngles = new(0, 0, -NoseAngle);

    public void PlayFirework(Transform target)
    {
        Transform.DOScaleXY(0, 0.1f);
        if (_fireworkEffects != null)
            _fireworkEffects.Stop();
        // The order may move to the front of the strip at once, and takes the burst along.
        GameController.Grid.PlayEffect($"{Type}VFX", target.Position - 2 * Vector3.UnitZ)?.Transform.Parent = target;
    }

    public override void StopAnimation(bool wasHighlighted)
    {
        base.StopAnimation(false);
        // The parts of a faded skeleton would show through each other, so the picture is shown in its place.
        if (wasHighlighted)
            ShowFigure(false);
    }

    public override void OnReleased()
    {
        base.OnReleased();
        if (_fireworkEffects != null)
            _fireworkEffects.Object.Destroy();
        _effectsTransform.LocalAngles = Icon.Transform.LocalAngles = Vector3.Zero;
        _effectsTransform.LocalScale = Vector3.One;
    }

    protected override void OnLoopAnimationStarted() => ShowFigure(true);

    protected override async Task Load()
    {
        var template = await TokenHelper.GetAnimationTemplate(Type, $"AnimatedTokens/{Type}_Effects", Alive).WaitAsync(Alive);
        if (template != null && template.Get<TokenFireworkEffects>() != null)
        {
            _fireworkEffects = template.Copy().Get<TokenFireworkEffects>()!;
            _fireworkEffects.Object.SetupToParent(_effectsTransform.Object);
        }
        await base.Load();
    }
}
