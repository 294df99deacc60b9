using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>Leads to the rewards of the event that has a board of its own.</summary>
public sealed class AdditionalGridEventTaskElement : EventTaskElement, ITaskVisibilityLevel, IClickable
{
    /// <summary>The board's id follows it.</summary>
    public const string PoolKey = "AdditionalGridEventTaskElement";

    private BaseAdditionalGridEventTaskElementContent? _content;

    public bool IsInited => _content != null;
    public float VisibilityLevel => 3;
    protected override EventContent? Source => AdditionalGridEventDataManager.CurrentContent;

    public override async Task Init()
    {
        await base.Init();
        _content = Content!.Get<BaseAdditionalGridEventTaskElementContent>() ?? throw new InvalidOperationException($"{Content.Name} is no entry of a second field");
        _content.Init();
    }

    public void OnClick() => PopupManager.Open<AdditionalGridEventRewardsPopup>(new PurchaseViewParam { IsUserCaused = true }, closeLast: false);

    public override void OnReleased()
    {
        _content?.OnReleased();
        _content = null;
        base.OnReleased();
    }
}
