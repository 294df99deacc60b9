using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The flower event among the orders.</summary>
public sealed class CurrencyFarmingEventTaskElement : EventTaskElement, ITaskVisibilityLevel
{
    public const string PoolKey = "CurrencyFarmingEventTaskElement";

    private CurrencyFarmingEventTaskElementContent? _content;

    /// <summary>A full box begins to pay, or has paid. Forgotten with each use.</summary>
    public event Action<bool>? Paying;

    public float VisibilityLevel => 2.8f;
    /// <summary>Where the flowers fly to: the strip's pull while the entry lies behind the post. Nowhere while it loads.</summary>
    public Vector3? Landing => _content != null && Strip is { } strip ? strip.LandingPlaceOf(this, _content.VfxTargetTransform.Position) : null;
    /// <summary>It does not leave the strip meanwhile.</summary>
    public bool IsRewardCollectingInProgress => _content is { IsRewardCollectingInProgress: true } or { IsWaitingForReward: true };
    protected override EventContent? Source => CurrencyFarmingEventDataManager.CurrentContent;

    private TaskList? Strip => ListView as TaskList;

    public override async Task Init()
    {
        await base.Init();
        _content = Content!.Get<CurrencyFarmingEventTaskElementContent>() ?? throw new InvalidOperationException($"{Content.Name} is no entry of a flower event");
        _content.IsInView = () => Strip?.IsInView(this) ?? true;
        _content.Click += OnClick;
        _content.Paying += OnPaying;
        _content.Init();
    }

    public Task DoShow(bool withAnimation) => _content?.DoShow(withAnimation) ?? Task.CompletedTask;
    public Task DoHide(bool withAnimation) => _content?.DoHide(withAnimation) ?? Task.CompletedTask;
    public void OnApplyAnimationStarted() => _content?.OnApplyAnimationStarted();

    public void OnApplyAnimationCompleted(int value)
    {
        Strip?.ShowGain(this, value);
        _content?.OnApplyAnimationCompleted(value).Forget();
    }

    public override void OnReleased()
    {
        if (_content != null)
        {
            _content.OnReleased();
            _content.Click -= OnClick;
            _content.Paying -= OnPaying;
        }
        (_content, Paying) = (null, null);
        base.OnReleased();
    }

    private void OnClick()
    {
        if (!IsRewardCollectingInProgress && CurrencyFarmingEventDataManager.IsNextCheckPointExists)
            PopupManager.Open<CurrencyFarmingEventInfoPopup>(null, closeLast: false);
    }

    private void OnPaying(bool isOn) => Paying.Raise(isOn);
}
