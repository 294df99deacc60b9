/*
 * Holds the pictures and popup templates of one butterfly event; MergeCatchEventContentConfig
 * finds them by the event's id. The popups are kept as references, and each is loaded under the
 * caller's parent only when its method is called.
 */
using Lumora.Meta;

namespace Lumora.Events;

public class MergeCatchEventContent : EventContent
{
    [Stored] private AssetReference _startPopupReference = new(), _leaderboardPopupReference = new(), _seasonEndPopupReference = new();
    [Stored] private AssetReference _trophyRoadPopupReference = new();
    [Stored] private Sprite _widgetIcon = null!;
    [Stored] private FlowPopupConfig.FlowType _flowType = FlowPopupConfig.FlowType.ButterflyEvent;

    /// <summary>The icon on the counter that slides in beside the board.</summary>
    public Sprite WidgetIcon => _widgetIcon;
    /// <summary>The series of pages that explains the event.</summary>
    public FlowPopupConfig.FlowType FlowType => _flowType;

    /// <summary>
    /// Adds the four popups and the badge to the keys of the base class. A new popup reference must
    /// be listed here as well, or it will be missing from the event's download keys.
    /// </summary>
    protected override AssetReference[] DownloadKeys =>
        [_startPopupReference, _leaderboardPopupReference, _seasonEndPopupReference, _trophyRoadPopupReference, .. base.DownloadKeys, BadgeReference];

    public Task<MergeCatchEventStartPopupContent> GetStartPopupContent(Transform parent) => LoadAddressableView<MergeCatchEventStartPopupContent>(_startPopupReference, parent);
    public Task<MergeCatchEventLeaderboardPopupContent> GetLeaderboardPopupContent(Transform parent) => LoadAddressableView<MergeCatchEventLeaderboardPopupContent>(_leaderboardPopupReference, parent);
    public Task<MergeCatchEventSeasonEndPopupContent> GetSeasonEndPopupContent(Transform parent) => LoadAddressableView<MergeCatchEventSeasonEndPopupContent>(_seasonEndPopupReference, parent);
    public Task<MergeCatchEventTrophyRoadPopupContent> GetTrophyRoadPopupContent(Transform parent) => LoadAddressableView<MergeCatchEventTrophyRoadPopupContent>(_trophyRoadPopupReference, parent);
}
