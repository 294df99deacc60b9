/*
 * Runs a generator without a timer of its own: its state is the charge count in Modifier, which
 * ChargeSpent lowers. Init sets Modifier first, because HasCharges reads it, then subscribes to
 * the order events and creates the bubble. UpdateIndicator leads to ShowEmpty, which sets the icon
 * and starts or stops the bubble's loop. Order events only change the loop's interval, and
 * OnReleased undoes what Init set up.
 */
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The generator that gets its charges from tokens that are fed to it. When it is empty it asks for food, more often while an order wants its
/// products.
/// </summary>
public sealed class TokenEater : LastingGenerator, ITokenBoostable, ICallToActionBubble
{
    private const float WantedBubbleInterval = 15, UsualBubbleInterval = 120, BubbleZ = -14;

    [Stored] private Image _eaterIcon = null!;

    private CallToActionPopupBubble? _callToActionPopupBubble;

    public EaterConfig EaterConfig => (EaterConfig)TokenConfig!;
    public EaterTokenModifier Modifier { get; private set; } = null!;

    /// <summary>
    /// A Battery booster stands in for charges, so with Charges at 0 the generator can still
    /// produce and is not hungry.
    /// </summary>
    public override bool HasCharges => Modifier.Charges > 0 || TokenData.AppliedBoosters.Exists(static b => b.Type == TokenType.Battery);

    private bool IsHungry => !HasCharges && !DataManager.IsInStorage(TokenData);
    private TaskGenerationSystemDataManager Orders => GameController.TaskGenerationSystem.DataManager;
    /// <summary>
    /// One product type with an order is enough for the shorter interval. The value is worked out
    /// at each read, so a running loop learns of a change only through UpdateBubbleInterval.
    /// </summary>
    private float BubbleInterval => EaterConfig.ChildItems.Any(child => Orders.IsTaskExistsFor(child.Item.Type)) ? WantedBubbleInterval : UsualBubbleInterval;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        Modifier = (EaterTokenModifier)tokenData.Modifier!;
        base.Init(tokenData, gameController);
        Orders.TaskCompleted += UpdateBubbleInterval;
        gameController.GetMechanics<TasksMechanics>()!.StaticTaskAdded += UpdateBubbleInterval;
        // Only the first food is shown. With an empty list the bubble stays null, so later calls
        // on it are null-conditional. The UpdateIndicator call below starts the loop if the
        // generator is hungry.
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
        RaiseStateChanged();
    }

    /// <summary>
    /// Stopping is unconditional, but a request to start is ignored unless the generator is hungry,
    /// so ShowEmpty cannot start the bubble of a stored one.
    /// </summary>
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
        _callToActionPopupBubble?.DoFade(fade, BaseTokenView.FadeTime).With(ease);
        return base.DoFade(fade, ease);
    }

    public override string Info() => HasCharges ? base.Info() : $"{(HasUpgrade ? Texts.TokenInfoLabels.Merge : Texts.TokenInfoLabels.MaxLevel)}\n{Texts.TokenInfoLabels.DropToCharge}";

    public override string ToolTip() =>
        $"{(HasCharges ? Texts.ToolTip.TapToCreateCoffee : Texts.ToolTip.AddCoffeeBeans).Trim()}\n{(HasUpgrade ? Texts.ToolTip.MergeWithSimilarEspresso : Texts.ToolTip.MaxLevel)}";

    public override void OnReleased()
    {
        // Without this, the order events would go on calling a generator that has been released.
        Orders.TaskCompleted -= UpdateBubbleInterval;
        GameController.GetMechanics<TasksMechanics>()!.StaticTaskAdded -= UpdateBubbleInterval;
        MergePool.Release(_callToActionPopupBubble);
        _callToActionPopupBubble = null;
        base.OnReleased();
    }

    protected override void ShowEmpty(bool isEmpty)
    {
        _eaterIcon.Object.SetActive(IsHungry);
        SetBubbleLoopEnabled(isEmpty);
    }

    private void UpdateBubbleInterval(TaskGenerationSystemDataManager.TaskData _)
    {
        if (IsHungry)
            _callToActionPopupBubble?.UpdateLoop(BubbleInterval);
    }
}
