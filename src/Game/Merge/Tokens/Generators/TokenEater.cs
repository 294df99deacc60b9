using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The generator that is charged by feeding. Empty, it asks for its food: more often while an order wants what it makes.</summary>
public sealed class TokenEater : GeneratorToken, ITokenStateChanged, ITokenBoostable, ICallToActionBubble
{
    private const float WantedBubbleInterval = 15, UsualBubbleInterval = 120, BubbleZ = -14;

    /// <summary>The mark at the corner, and the empty icon over it.</summary>
    [Stored] private Transform _indicator = null!;
    [Stored] private Image _eaterIcon = null!;

    private CallToActionPopupBubble? _callToActionPopupBubble;
    private Tween? _punch, _fade;

    public event Action? StateChanged;

    public EaterConfig EaterConfig => (EaterConfig)TokenConfig!;
    public EaterTokenModifier Modifier { get; private set; } = null!;

    public override bool HasCharges => Modifier.Charges > 0 || TokenData.AppliedBoosters.Exists(static b => b.Type == TokenType.Battery);

    protected override bool IsParentSellAllowed =>
        base.IsParentSellAllowed && (DataManager.FindAll(Type, Level).Count > 1 || Level < DataManager.GetMaxUnlockedLevel(Type));

    private bool IsHungry => !HasCharges && !DataManager.IsInStorage(TokenData);
    private TaskGenerationSystemDataManager Orders => GameController.TaskGenerationSystem.DataManager;
    private float BubbleInterval => EaterConfig.ChildItems.Any(child => Orders.IsTaskExistsFor(child.Item.Type)) ? WantedBubbleInterval : UsualBubbleInterval;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        Modifier = (EaterTokenModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        Orders.TaskCompleted += UpdateBubbleInterval;
        gameController.GetMechanics<TasksMechanics>()!.StaticTaskAdded += UpdateBubbleInterval;
        if (EaterConfig.EaterParams is [var food, ..])
        {
            _callToActionPopupBubble = CallToActionPopupBubble.Over(this, BubbleZ);
            _callToActionPopupBubble.Init(food.Item.Type, 1, startLoop: false, BubbleInterval, nativeSize: 1);
        }
        else
            Log.Error($"Cant find eater params for {Type} {Level}");
        UpdateIndicator(false).Forget();
    }

    public override void ChargeSpent(bool hasFreeCharges)
    {
        if (!hasFreeCharges && --Modifier.Charges <= 0)
        {
            ForceStopVFX();
            UpdateIndicator(true).Forget();
        }
        StateChanged.Raise();
    }

    /// <summary>Glow, or empty icon and bubble. Animated, it ends with the indicator's punch.</summary>
    public Task UpdateIndicator(bool animated)
    {
        _eaterIcon.Object.SetActive(IsHungry);
        SetBubbleLoopEnabled(IsHungry);
        UpdateGlow();
        if (!animated)
            return Task.CompletedTask;
        var earlier = _punch;
        var punch = _punch = _indicator.Change();
        earlier?.Kill();
        return punch.Ended(Alive);
    }

    public override void UpdateBoosters()
    {
        base.UpdateBoosters();
        UpdateIndicator(true).Forget();
    }

    public void UpdateBoostersVFX()
    {
        Glow.PlayBoosterVfx(IsBoosted);
        if (IsBoosted)
            UpdateIndicator(true).Forget();
    }

    public override void RestartVfx() => UpdateIndicator(true).Forget();

    public void SetBubbleLoopEnabled(bool isEnabled)
    {
        if (!isEnabled)
            _callToActionPopupBubble?.StopLoop();
        else if (IsHungry)
            _callToActionPopupBubble?.Loop(BubbleInterval);
    }

    public void DisableAttributes()
    {
        SetBubbleLoopEnabled(false);
        _eaterIcon.Object.SetActive(false);
    }

    public override void OnPlacedIntoStorage() => DisableAttributes();

    public override Task DoFade(float fade, Ease ease)
    {
        _fade?.Kill();
        _fade = Tween.Float(() => _indicator.Opacity, opacity => _indicator.Opacity = opacity, fade, BaseTokenView.FadeTime).With(ease).BindTo(this);
        _callToActionPopupBubble?.DoFade(fade, BaseTokenView.FadeTime).With(ease);
        return base.DoFade(fade, ease);
    }

    public override void SetAlpha(float value)
    {
        base.SetAlpha(value);
        _indicator.Opacity = value;
    }

    public override string Info() => HasCharges ? base.Info() : $"{(HasUpgrade ? Texts.TokenInfoLabels.Merge : Texts.TokenInfoLabels.MaxLevel)}\n{Texts.TokenInfoLabels.DropToCharge}";

    // Shaped texts cannot be joined within a line.
    public override string ToolTip() =>
        $"{(HasCharges ? Texts.ToolTip.TapToCreateCoffee : Texts.ToolTip.AddCoffeeBeans).Trim()}\n{(HasUpgrade ? Texts.ToolTip.MergeWithSimilarEspresso : Texts.ToolTip.MaxLevel)}";

    public override void OnReleased()
    {
        StopListening();
        MergePool.Release(_callToActionPopupBubble);
        _callToActionPopupBubble = null;
        (_indicator.LocalScale, _indicator.Opacity) = (Vector3.One, 1);
        base.OnReleased();
    }

    private void StopListening()
    {
        Orders.TaskCompleted -= UpdateBubbleInterval;
        GameController.GetMechanics<TasksMechanics>()!.StaticTaskAdded -= UpdateBubbleInterval;
    }

    private void UpdateBubbleInterval(TaskGenerationSystemDataManager.TaskData _)
    {
        if (IsHungry)
            _callToActionPopupBubble?.UpdateLoop(BubbleInterval);
    }
}
