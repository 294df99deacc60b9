using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The flower event's entry on the order strip.</summary>
public sealed class CurrencyFarmingEventTaskElement : EventTaskElement, ITaskVisibilityLevel
{
    public const string PoolKey = "CurrencyFarmingEventTaskElement";

    private CurrencyFarmingEventTaskElementContent? _content;

    public float VisibilityLevel => 2.8f;
    /// <summary>The position on the order strip to which collected flowers fly. Null while the event's entry is loading its look.</summary>
    public Vector3? Landing => _content != null ? _content.VfxTargetTransform.Position : null;
    /// <summary>Whether a flower or a prize is still flying. The event's entry stays on the order strip until it has landed.</summary>
    public bool IsRewardCollectingInProgress => _content is { IsRewardCollectingInProgress: true } or { IsWaitingForReward: true };
    protected override EventContent? Source => CurrencyFarmingEventDataManager.CurrentContent;

    public override async Task Init()
    {
        await base.Init();
        _content = Content!.Get<CurrencyFarmingEventTaskElementContent>() ?? throw new InvalidOperationException($"{Content.Name} is no entry of a flower event");
        _content.Click += OnClick;
        _content.Init();
    }

    public Task DoShow(bool withAnimation) => _content?.DoShow(withAnimation) ?? Task.CompletedTask;
    public Task DoHide(bool withAnimation) => _content?.DoHide(withAnimation) ?? Task.CompletedTask;
    public void OnApplyAnimationStarted() => _content?.OnApplyAnimationStarted();
    public void OnApplyAnimationCompleted(int value) => _content?.OnApplyAnimationCompleted(value).Forget();

    public override void OnReleased()
    {
        if (_content != null)
        {
            _content.OnReleased();
            _content.Click -= OnClick;
        }
        _content = null;
        base.OnReleased();
    }

    private void OnClick()
    {
        if (!IsRewardCollectingInProgress && CurrencyFarmingEventDataManager.IsNextCheckPointExists)
            PopupManager.Open<CurrencyFarmingEventInfoPopup>(null, closeLast: false);
    }
}
