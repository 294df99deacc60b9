using Velmoran.AssetManagement;

namespace Lumora.Events;

/// <summary>
/// References to the pictures and templates of one event with its own board. The sprites, which board, top
/// bar and shop need at once, are part of the game.
/// </summary>
public class AdditionalGridEventContent : EventContent
{
    [Stored] private AssetReference _infoPopupReference = new(), _startPopupReference = new(), _finishPopupReference = new();
    [Stored] private AssetReference _rewardsPopupReference = new(), _levelUpPopupReference = new(), _mergeBackgroundReference = new();
    [Stored] private Sprite? _energyDefaultSprite, _energySmallSprite, _energyHipSprite, _gridSprite, _expIcon, _switchButtonSprite;

    public Sprite? EnergyDefaultSprite => _energyDefaultSprite;
    /// <summary>The picture of the event's energy in the popup that sells more of it. It is smaller than the one in other places.</summary>
    public Sprite? EnergySmallSprite => _energySmallSprite;
    public Sprite? EnergyHipSprite => _energyHipSprite;
    /// <summary>The picture of a cell of the event's board.</summary>
    public Sprite? GridSprite => _gridSprite;
    public Sprite? ExpIcon => _expIcon;
    /// <summary>The picture on the button that leads from the main board to the event's board.</summary>
    public Sprite? SwitchButtonSprite => _switchButtonSprite;

    protected override AssetReference[] DownloadKeys =>
    [
        BadgeReference, _infoPopupReference, _startPopupReference, _finishPopupReference, _rewardsPopupReference, _levelUpPopupReference,
        .. base.DownloadKeys, _mergeBackgroundReference,
    ];

    public Task<BaseAdditionalGridEventStartPopupContent> GetStartPopupContent(Transform parent) =>
        LoadAddressableView<BaseAdditionalGridEventStartPopupContent>(_startPopupReference, parent);

    public Task<BaseAdditionalGridEventInfoPopupContent> GetInfoPopupContent(Transform parent) =>
        LoadAddressableView<BaseAdditionalGridEventInfoPopupContent>(_infoPopupReference, parent);

    public Task<BaseAdditionalGridEventFinishedPopupContent> GetFinishPopupContent(Transform parent) =>
        LoadAddressableView<BaseAdditionalGridEventFinishedPopupContent>(_finishPopupReference, parent);

    public Task<BaseAdditionalGridEventRewardsPopupContent> GetRewardsPopupContent(Transform parent) =>
        LoadAddressableView<BaseAdditionalGridEventRewardsPopupContent>(_rewardsPopupReference, parent);

    public Task<BaseAdditionalGridEventLevelUpPopupContent> GetLevelUpPopupContent(Transform parent) =>
        LoadAddressableView<BaseAdditionalGridEventLevelUpPopupContent>(_levelUpPopupReference, parent);

    public Task<Sprite?> GetMergeBackgroundSprite() => Assets.LoadAsync<Sprite>(_mergeBackgroundReference);
}
