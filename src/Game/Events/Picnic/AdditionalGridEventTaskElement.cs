using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>The entry on the order strip that opens the list of the event's levels and rewards.</summary>
public sealed class AdditionalGridEventTaskElement : EventTaskElement, ITaskVisibilityLevel, IClickable
{
    /// <summary>
    /// The beginning of the key under which the merge pool has the template of this entry. The id of the board on which the entry stands follows it.
    /// </summary>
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
